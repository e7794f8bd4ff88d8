#include "game/profile/kept_order.h"

#include "engine/storage/key_value_store.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

/// In the order in which they are taken up.
std::vector<KeptOrders*>& allKinds() {
    static std::vector<KeptOrders*> kinds;
    return kinds;
}

std::vector<std::string>& fulfilled() { return ProfileManager::Instance()->LocalProfileData->FulfilledOrders; }

}  // namespace

KeptOrders::KeptOrders(const char* key, Needs needs) : key_(key), needs_(needs) { allKinds().push_back(this); }
KeptOrders::~KeptOrders() { std::erase(allKinds(), this); }

void KeptOrders::takeUpAll(Needs whatIsReady) {
    for (KeptOrders* kind : allKinds())
        if (kind->needs_ == whatIsReady) guarded(kind->key_, [kind] { kind->takeUp(); });
}

void KeptOrders::forgetAll() {
    for (const KeptOrders* kind : allKinds()) KeyValueStore::get().erase(kind->key_);
}

std::string KeptOrders::newId() const {
    // Several may be placed in one moment.
    static int count = 0;
    return fmt::format("{}-{}-{}", key_, TimeManager::Instance()->CurrentTime().toFileTime(), ++count);
}

bool KeptOrders::canKeep(const std::function<void()>& change) {
    try {
        change();
        return true;
    } catch (const std::exception& problem) {
        log::error("An order can't be kept: {}", problem.what());
        ProfileManager::Instance()->TellOfFullDisk();
        return false;
    }
}

void KeptOrders::keep(const std::string& orders) const { KeyValueStore::get().setText(key_, orders); }
std::string KeptOrders::kept() const { return KeyValueStore::get().text(key_); }

bool KeptOrders::isFulfilled(const std::string& id) { return std::ranges::count(fulfilled(), id) > 0; }

bool KeptOrders::changeProfile(const std::string& id, const std::function<void()>& change) {
    // An older copy of the device's memory may still hold the latest orders when it has to stand in.
    constexpr std::size_t longestMemory = 200;
    if (!isFulfilled(id)) {
        // Whoever saves the profile meanwhile saves both.
        fulfilled().push_back(id);
        try {
            change();
        } catch (...) {
            std::erase(fulfilled(), id);
            throw;
        }
        if (fulfilled().size() > longestMemory) fulfilled().erase(fulfilled().begin());
    }
    return ProfileManager::Instance()->SaveProfile();
}

}  // namespace game
