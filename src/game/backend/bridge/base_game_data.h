#pragma once

#include "engine/base/guarded.h"
#include "engine/scene/event.h"
#include "game/backend/sdk/tarvo.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// Something of the publisher's catalogue, together with those who want to know when the player's number of it changes.
template <class Record, class Update>
class BaseGameData : public Object {
public:
    using Action = std::function<void(const Update&)>;

    /// As the catalogue has it.
    Record Data;
    Event<const Update&> OnBalanceChanged;

    /// As last heard from the publisher.
    virtual int CurrentAmount() const { return _currentAmount; }
    virtual int FetchCurrentBalance() { return 0; }

    /// Has something done when the next change arrives, whoever asked for it. An empty action is none.
    void Task(Action OnResolve) {
        if (OnResolve) _resolveActions.push_back(std::move(OnResolve));
    }
    /// Those who are told still find the former `CurrentAmount`.
    void BalanceUpdated(const Update& updatedData) {
        OnBalanceChanged.raise(updatedData);
        // An action may queue the next one.
        for (const Action& resolve : std::exchange(_resolveActions, {}))
            guarded("balance action", [&] { resolve(updatedData); });
        FetchCurrentBalance();
    }

    /// Takes over a new state of the catalogue. Who listens to this entry goes on listening.
    virtual void mirror(const Record& record) {
        Data = record;
        FetchCurrentBalance();
    }
    /// What was asked for has been refused.
    void forgetActions() { _resolveActions.clear(); }

protected:
    int _currentAmount = 0;

private:
    std::vector<Action> _resolveActions;
};

/// Something that the player has a number of. `account` is the part of the publisher's books where it stands.
template <class Record, class Update, auto account>
class CountableGameData : public BaseGameData<Record, Update> {
public:
    /// Gives a positive amount to the player, or takes a negative one. The publisher decides: `OnResolve` runs when the
    /// change has been made, and never when it was refused or the amount is 0.
    void Balance(int amount, const std::string& reason, const std::string& location,
                 const std::string& reasonDetails = "", const std::string& transactionId = "",
                 typename BaseGameData<Record, Update>::Action OnResolve = nullptr) {
        if (amount == 0) return;
        this->Task(std::move(OnResolve));
        const auto& books = (Tarvo::PlayerData().*account)();
        const int id = this->Data.id;
        if (amount > 0)
            books.Add(id, amount, reason, location, reasonDetails, transactionId);
        else
            books.Subtract(id, -amount, reason, location, reasonDetails, transactionId);
    }
    /// Gives or takes whatever leaves the player with `amount`.
    void ForceBalance(int amount, const std::string& reason, const std::string& location,
                      const std::string& reasonDetails = "", const std::string& transactionId = "",
                      typename BaseGameData<Record, Update>::Action OnResolve = nullptr) {
        Balance(amount - this->FetchCurrentBalance(), reason, location, reasonDetails, transactionId,
                std::move(OnResolve));
    }
};

}  // namespace game
