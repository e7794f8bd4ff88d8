#pragma once

#include "engine/scene/event.h"
#include "game/backend/sdk/tarvo_records.h"

#include <functional>
#include <list>
#include <string>

namespace game {

class TarvoEvents;

/// Tells of every change in the publisher's books, and of every refusal, under the number of the request that it
/// answers.
///
/// A publisher may number the requests itself. One that doesn't still answers them in their order: its requests get
/// numbers below 0 here, and an update belongs to the oldest one that expects just this content.
class ChangeAnswers : public Object {
public:
    using Expects = std::function<bool(const PlayerDataUpdatedData&)>;

    /// Expects just these changes. With a transaction it also takes an update that changes nothing, as the goods may
    /// have been booked before.
    static Expects expecting(const PlayerDataUpdatedData& changes, const std::string& transactionId);

    void listenTo(TarvoEvents& publisher);

    /// The number under which a request will be answered. `given` is the publisher's own, 0 when it gives none.
    int numberOf(int given, Expects expects);
    /// The same for the opening of a box, which may turn out to be empty.
    int numberOfOpening(int given, Expects expects);

    /// Tells of every change; an empty box is an update without goods.
    Event<const std::string& /*reason*/, const PlayerDataUpdatedData&> OnUpdated;
    Event<int /*request*/> OnRefused;

private:
    struct Request {
        int number = 0;
        Expects expects;
        bool isOpening = false;
        /// An error has come since the request was made, and may have been its answer.
        bool isInDoubt = false;
    };

    /// Takes the oldest request that fits off the list; 0 when there is none.
    int take(const std::function<bool(const Request&)>& fits);
    void OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& update);
    void OnPlayerDataEmptyGacha(int request);
    void OnUserDataError(const TarvoErrorMessage& error);
    void OnUserDataAvailable();

    std::list<Request> _unnumbered;
    int _lastNumber = 0;
};

}  // namespace game
