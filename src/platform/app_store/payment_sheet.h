#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <string>

namespace engine {
class Text;
}

namespace platform {

struct Product;

/// The app store's own dialog, on which the player pays for a product or cancels.
class PaymentSheet : public engine::Component {
public:
    static void show(const Product& product);

    void describe(engine::Fields& fields) override;
    void Pay();
    void Cancel();

private:
    void answer(bool isPaid);

    engine::Ref<engine::Text> _title, _price;
    std::string _productId;
    engine::Hold _inFront;
};

}  // namespace platform
