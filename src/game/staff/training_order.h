#pragma once

#include "game/data/types/training_item_types.h"
#include "game/profile/kept_order.h"
#include "game/profile/records/records.h"

namespace game {

struct ProfileStaffData;

/// A level of training that the player pays for, with study notes and cash.
///
/// There is one at a time: a second level bought meanwhile would be paid as the first one.
struct TrainingOrder {
    std::string id;
    std::string staffType, bundle;
    TrainingItemTypes stat{};
    /// The level that the training leads on from, and the notes that it takes.
    int level = 0, notes = 0;
    void describe(Fields& fields);

    static bool isUnderWay();
    /// Nothing happens, and the answer is false, when there is nothing to buy or the cash is missing.
    static bool place(const RecordPtr<ProfileStaffData>& staff, TrainingItemTypes stat,
                      std::function<void(int spentNotes)> onTrained);

    void ask(const OrderAnswer& answer) const;
    void fulfil() const;
};

}  // namespace game
