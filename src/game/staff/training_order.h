#pragma once

#include "game/data/types/training_item_types.h"
#include "game/profile/records.h"

#include <functional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

struct ProfileStaffData;

/// A level of training that the player pays for. It counts once the publisher has booked the price.
///
/// The device keeps the order until both the profile and the publisher's books have it, so that a kill in between
/// changes nothing. There is one at a time: a second level bought meanwhile would be paid as the first one.
class TrainingOrder {
public:
    static bool isUnderWay();
    /// Nothing happens, and the answer is false, when there is nothing to buy or the money is missing.
    static bool place(const RecordPtr<ProfileStaffData>& staff, TrainingItemTypes stat,
                      std::function<void(int spentNotes)> onTrained);
    /// Asks again for what was under way when the game ended.
    static void takeUp();

    void describe(Fields& fields);

private:
    using Trained = std::function<void(int spentNotes)>;

    void ask(const Trained& onTrained) const;
    void fulfil(const Trained& onTrained) const;

    /// Names the payment, which is booked only once however often it is asked for.
    std::string id;
    std::string staffType, bundle;
    TrainingItemTypes stat{};
    /// The level that the training leads on from, and the notes that it takes.
    int level = 0, notes = 0;
};

}  // namespace game
