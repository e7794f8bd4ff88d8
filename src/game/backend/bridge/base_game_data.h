#pragma once

#include "engine/scene/event.h"
#include "game/backend/bridge/requests_under_way.h"
#include "game/backend/sdk/tarvo.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

/// One entry of the publisher's catalogue, together with those who want to know when the player's number of it changes.
template <class Record, class Update>
class BaseGameData : public Object {
public:
    using Action = typename RequestsUnderWay<const Update&>::Action;

    /// The entry as the catalogue has it.
    Record Data;
    Event<const Update&> OnBalanceChanged;

    /// How many the player has, as last heard from the publisher.
    virtual int CurrentAmount() const { return _currentAmount; }
    virtual int FetchCurrentBalance() { return 0; }

    /// `OnResolve` runs once, at the next change of this entry, whoever has asked for that.
    void Task(Action OnResolve) {
        if (OnResolve) _resolveActions.push_back(std::move(OnResolve));
    }

    /// Tells the listeners of a change, and whoever asked for it that it is done. All still find the former
    /// `CurrentAmount`.
    void BalanceUpdated(const Update& updatedData, int request) {
        if (!OnBalanceChanged.isEmpty()) GameLog::Log("[BACKEND] Triggering UpdatedData Callback {}", Data.name);
        OnBalanceChanged.raise(updatedData);
        for (const Action& action : std::exchange(_resolveActions, {})) {
            GameLog::Log("[BACKEND] Triggering Action Callback {}", Data.name);
            guarded("task", [&] { action(updatedData); });
        }
        _requests.grant(request, updatedData);
        FetchCurrentBalance();
    }
    virtual void refuse(int request) { _requests.refuse(request); }
    virtual void forgetRequests() {
        _requests.clear();
        _resolveActions.clear();
    }

    /// Takes over a new state of the catalogue. The entry's listeners stay. Tasks end, as the change that they wait for
    /// may have been refused.
    virtual void mirror(const Record& record) {
        _resolveActions.clear();
        Data = record;
        FetchCurrentBalance();
    }

protected:
    int _currentAmount = 0;
    /// The requests that were made through this entry.
    RequestsUnderWay<const Update&> _requests;

private:
    std::vector<Action> _resolveActions;
};

/// Something that the player has a number of. `account` is the part of the publisher's books where it stands.
template <class Record, class Update, auto account>
class CountableGameData : public BaseGameData<Record, Update> {
public:
    /// Gives a positive amount to the player, or takes a negative one. The publisher decides: `OnResolve` runs once
    /// when this change has been made, and never when it was refused or the amount is 0. What was paid for with money
    /// passes its transaction, under which the same goods are booked only once, however often they are asked for.
    void Balance(int amount, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails = "", const std::string& transactionId = "",
                 typename BaseGameData<Record, Update>::Action OnResolve = nullptr,
                 std::function<void()> OnRefuse = nullptr) {
        if (amount == 0) return;
        const auto& books = (Tarvo::PlayerData().*account)();
        const int id = this->Data.id;
        const int given = amount > 0 ? books.Add(id, amount, reason, location, reasonDetails, transactionId)
                                     : books.Subtract(id, -amount, reason, location, reasonDetails, transactionId);
        PlayerDataUpdatedData expected;
        if constexpr (std::same_as<Record, TarvoCurrencyData>)
            expected.addCurrency(id, amount);
        else
            expected.addItem(id, amount, this->Data.isGacha);
        const int request = Tarvo::Answers().numberOf(given, ChangeAnswers::expecting(expected, transactionId));
        this->_requests.add(request, std::move(OnResolve), std::move(OnRefuse));
    }
    /// The player's amount as it will be when all answers are here.
    int FetchNewestBalance() {
        Tarvo::PlayerData().UpdatePlayerData();
        return this->FetchCurrentBalance();
    }
    /// Gives or takes whatever leaves the player with `amount`.
    void ForceBalance(int amount, const std::string& reason, const std::string& location,
                      const std::string& reasonDetails = "", const std::string& transactionId = "",
                      typename BaseGameData<Record, Update>::Action OnResolve = nullptr) {
        Balance(amount - FetchNewestBalance(), reason, location, reasonDetails, transactionId, std::move(OnResolve));
    }
};

}  // namespace game
