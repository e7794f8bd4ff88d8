/*
 * Turns four of the publisher's events into OnUpdated and OnRefused, each raised with the number
 * of the request that it answers. Requests without a number from the publisher wait in
 * _unnumbered, oldest first, and take removes the first one that fits. A request has to be entered
 * with numberOf or numberOfOpening before its answer arrives, or the answer finds no entry.
 */
#include "game/backend/sdk/change_answers.h"

#include "game/backend/sdk/tarvo_events.h"

#include <algorithm>
#include <utility>

namespace game {

ChangeAnswers::Expects ChangeAnswers::expecting(const PlayerDataUpdatedData& changes,
                                                const std::string& transactionId) {
    // Without a transaction this copy stays equal to `changes`, so the second test below adds
    // nothing.
    PlayerDataUpdatedData repeated = changes;
    if (!transactionId.empty()) {
        for (PlayerCurrencyData& currency : repeated.currencies) currency.delta = 0;
        for (PlayerItemData& item : repeated.items) item.delta = 0;
    }
    return [changes, repeated](const PlayerDataUpdatedData& update) {
        return update.hasChangesOf(changes) || update.hasChangesOf(repeated);
    };
}

void ChangeAnswers::listenTo(TarvoEvents& publisher) {
    publisher.OnPlayerDataUpdated.add(this, &ChangeAnswers::OnPlayerDataUpdated);
    publisher.OnPlayerDataEmptyGacha.add(this, &ChangeAnswers::OnPlayerDataEmptyGacha);
    publisher.OnUserDataError.add(this, &ChangeAnswers::OnUserDataError);
    publisher.OnUserDataAvailable.add(this, &ChangeAnswers::OnUserDataAvailable);
}

int ChangeAnswers::numberOf(int given, Expects expects) {
    if (given != 0) return given;
    // Counts down from 0: the first request gets -1, the next -2. So 0 stays free to mean that no
    // request was found.
    _unnumbered.push_back({.number = --_lastNumber, .expects = std::move(expects)});
    return _lastNumber;
}

int ChangeAnswers::numberOfOpening(int given, Expects expects) {
    const int number = numberOf(given, std::move(expects));
    // Only when `given` is 0 has numberOf just appended an entry; otherwise back() would be
    // another request's, or the list might be empty.
    if (given == 0) _unnumbered.back().isOpening = true;
    return number;
}

int ChangeAnswers::take(const std::function<bool(const Request&)>& fits) {
    const auto found = std::ranges::find_if(_unnumbered, fits);
    if (found == _unnumbered.end()) return 0;
    // Read before the erase, which destroys the entry.
    const int number = found->number;
    _unnumbered.erase(found);
    return number;
}

void ChangeAnswers::OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& update) {
    PlayerDataUpdatedData answer = update;
    if (answer.request == 0) answer.request = take([&](const Request& each) { return each.expects(update); });
    OnUpdated.raise(reason, answer);
}

void ChangeAnswers::OnPlayerDataEmptyGacha(int request) {
    PlayerDataUpdatedData nothing;
    // An opening fits whatever it expects; any other request fits only if it accepts an update
    // without changes.
    const auto mayBeEmpty = [&](const Request& each) { return each.isOpening || each.expects(nothing); };
    nothing.request = request != 0 ? request : take(mayBeEmpty);
    OnUpdated.raise("", nothing);
}

void ChangeAnswers::OnUserDataError(const TarvoErrorMessage& error) {
    if (error.request != 0) return OnRefused.raise(error.request);
    if (error.id == TarvoErrorMessage::notEnough) return OnRefused.raise(take([](const Request&) { return true; }));
    // It may be about something else, and what is given up too early is paid for and lost.
    for (Request& request : _unnumbered) request.isInDoubt = true;
}

// The game asks for the player's data after every error, so all earlier requests have had their answer by now.
void ChangeAnswers::OnUserDataAvailable() {
    while (const int number = take([](const Request& each) { return each.isInDoubt; })) OnRefused.raise(number);
}

}  // namespace game
