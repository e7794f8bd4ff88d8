/*
 * Puts up a dialog for one product and carries the player's choice back to the store: `show` fills
 * a new sheet, a button runs `Pay` or `Cancel`, and both end in `answer`, which passes the
 * product's id to `AppStore::answerPayment`.
 */
#include "platform/app_store/payment_sheet.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "platform/app_store/app_store.h"
#include "platform/outside.h"

namespace platform {
namespace {

const engine::Registered<PaymentSheet> registered;

}  // namespace

void PaymentSheet::describe(engine::Fields& fields) {
    fields("_title", _title);
    fields("_price", _price);
    fields.method("Pay", this, &PaymentSheet::Pay);
    fields.method("Cancel", this, &PaymentSheet::Cancel);
}

void PaymentSheet::show(const Product& product) {
    auto& sheet = engine::World::get().instantiate("PaymentSheet").require<PaymentSheet>();
    sheet._productId = product.id;
    // Kept in the component, so that it lasts as long as the sheet does.
    sheet._inFront = Outside::sheet.hold();
    sheet._title->setText(product.title);
    sheet._price->setText(product.localizedPrice);
}

void PaymentSheet::Pay() { answer(true); }
void PaymentSheet::Cancel() { answer(false); }

void PaymentSheet::answer(bool isPaid) {
    object().destroy();
    AppStore::get().answerPayment(_productId, isPaid);
}

}  // namespace platform
