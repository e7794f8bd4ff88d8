#include "game/profile/kept_order.h"

#include "engine/storage/key_value_store.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/profile_manager.h"

#include <map>
#include <string_view>

namespace game {
namespace {

/// By their keys, so that they are always taken up in the same order.
std::map<std::string_view, KeptOrders*>& allKinds() {
    static std::map<std::string_view, KeptOrders*> kinds;
    return kinds;
}

std::vector<std::string>& fulfilled() { return ProfileManager::Instance()->LocalProfileData->FulfilledOrders; }

}  // namespace

KeptOrders::KeptOrders(const char* key, Needs needs) : key_(key), needs_(needs) { allKinds().emplace(key, this); }
KeptOrders::~KeptOrders() { allKinds().erase(key_); }

void KeptOrders::takeUpAll(Needs whatIsReady) {
    for (const auto& [key, kind] : allKinds())
        if (kind->needs_ == whatIsReady) guarded(key, [&] { kind->takeUp(); });
}

void KeptOrders::forgetAll() {
    for (const auto& [key, kind] : allKinds()) KeyValueStore::get().erase(key);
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

void KeptOrders::keep(const std::string& orders) const { ProfileManager::Instance()->KeepOnDevice(key_, orders); }
void KeptOrders::outlastLossOfPower() {
    guarded("an order", [] { KeyValueStore::get().flush(); });
}
std::string KeptOrders::kept() const { return ProfileManager::Instance()->TextOnDevice(key_); }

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
