/*
 * Opens the store and the pop-up offer over an open hospital and checks what the cards show, what
 * a press on them does, and which scenes and pop-ups are left afterwards. A test usually changes
 * the profile or a data table first, then opens a scene model through the fixture, and looks up
 * cards by name in the scene on top. Each press goes straight to the button component and is
 * followed by a rest in which the game catches up. Tables, profile and managers are shared
 * singletons, so what a test changes there is what the next opened scene works with.
 */
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/popup_offer_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/store/purchases/purchase_reward_pop_up_controller.h"
#include "game/ui/models/popup_offer_model.h"
#include "game/ui/models/store_recruitment_scene_model.h"
#include "game/ui/models/store_scene_model.h"
#include "platform/app_store/app_store.h"
#include "platform/publisher/publisher.h"
#include "tests/game/hospital/open_hospital.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

struct StoreScreenTest : PlayerFolder, OpenHospital {
    StoreScreenTest() : OpenHospital(data.path()) {
        // Both currencies start at 5000, and settling lets that booking finish before a test opens
        // a scene.
        for (const auto currency : {CurrencyTypes::SoftCurrency, CurrencyTypes::HardCurrency})
            GameData::Currencies()->get(currency)->ForceBalance(5000, "Test", "Test");
        settle();
    }

    static SceneTransitionManager& flow() { return *SceneTransitionManager::Instance(); }
    static DataManager& tables() { return *DataManager::Instance(); }
    void open(const SceneModelPtr& model) {
        flow().AddSceneAsync(model, Closes::All);
        rest();
    }
    void openStore(StoreTabsType tab) {
        const auto store = std::make_shared<StoreSceneModel>();
        store->hospitalController = &hospital();
        store->storeInitTab = tab;
        open(store);
    }
    // Null if the scene on top has no such card, which is how a test asks whether something is
    // offered at all. After another scene has opened, the same name is looked up in that one.
    static SceneObject* card(const std::string& name) {
        return flow().GetLastSceneControllerOnScreen()->object().findDescendant(name);
    }
    // Dereferences both the card and the part, so it is for cards that must be there; a test for
    // absence uses card().
    static SceneObject& part(const std::string& name, const std::string& path) { return *card(name)->find(path); }
    void press(SceneObject& button) {
        button.require<Button>().onPointerClick(0);
        rest();
    }
    /// The buttons of the store's cards that were reported.
    static std::vector<std::string> reports() {
        // The parameters are written out as text and searched for the two prefixes. Eight
        // characters are kept, the five of the prefix and three digits, as in STCN_003. The result
        // keeps the order of the events.
        std::vector<std::string> found;
        for (const auto& [name, parameters] : platform::Publisher::get().trackedEvents())
            for (const char* shelf : {"STCN_", "STCR_"}) {
                const std::string text = (std::ostringstream() << parameters).str();
                if (const auto at = text.find(shelf); at != std::string::npos) found.push_back(text.substr(at, 8));
            }
        return found;
    }
};

TEST_F(StoreScreenTest, TheInformationAsksNothingAndBuysNothing) {
    for (const auto& [tab, offer] :
         {std::pair(StoreTabsType::Consumables, "Tea_3"), std::pair(StoreTabsType::Currencies, "Gems_Handful")}) {
        openStore(tab);
        // Held across the presses, so that the same panel is seen to open and to close again.
        SceneObject& information = part(offer, "Information/Panel");
        press(part(offer, "Info"));
        EXPECT_TRUE(information.isActive()) << offer;
        EXPECT_FALSE(part(offer, "Question").isActive()) << offer;
        // The panel itself is the button that closes it.
        press(information);
        EXPECT_FALSE(information.isActive()) << offer;
    }
    // Exactly one report for each card, in the order of the presses: closing the panel adds none,
    // and neither press reports anything else from these shelves.
    EXPECT_THAT(reports(), ElementsAre("STCN_003", "STCR_003"));
}

TEST_F(StoreScreenTest, ARoomsCardIsWhatItsRowSays) {
    auto& rooms = tables().StoreOfferDepartmentsEntriesDataMap;
    // A copy, so that the row which the table handed out keeps its values.
    const auto row = std::make_shared<StoreOfferDepartmentsEntriesData>(*rooms.get("Room_Ward"));
    row->Offerid = "Offer_Ward";
    // The two stickers are expected as the badges Promotion and ExtraValue, and the Sale badge
    // stays off because no sticker asks for it.
    row->Stickerstodisplay = {"Popular", "More"};
    row->Offercardcolorquantitybg = "#ff0000";
    // The table is keyed by the offer's id, so the row is taken out under its old name and added
    // under the new one. The card is then found as Offer_Ward, which shows that its name comes
    // from the row.
    rooms.remove("Room_Ward");
    rooms.add(row->Offerid, row);
    openStore(StoreTabsType::Departments);
    EXPECT_EQ(part("Offer_Ward", "Facts/Amount").require<Image>().color(), *parseColor("#ff0000"));
    EXPECT_TRUE(part("Offer_Ward", "Badges/Promotion").isActive());
    EXPECT_TRUE(part("Offer_Ward", "Badges/ExtraValue").isActive());
    EXPECT_FALSE(part("Offer_Ward", "Badges/Sale").isActive());
    // Going back from the store has to end in the hospital and not in some scene below it.
    flow().GetLastSceneControllerOnScreen()->OnBackTransition();
    rest();
    EXPECT_TRUE(isInHospital());
}

TEST_F(StoreScreenTest, WhatAPerkSavesIsNoSale) {
    profile().PlayerRankAndLevel->Level = 2;
    // A pharmacy with a perk is what lowers the price here; the row of the box is left as it is.
    give(203, DepartmentType::PHARMACY)->PerkLevel = 1;
    openStore(StoreTabsType::Recruitment);
    SceneObject& price = part("Box_Friends", "Price/Label");
    // The label must begin with the number, or stoi throws. It has to be below 900, the folder's
    // full price.
    EXPECT_LT(std::stoi(price.require<Text>().text()), 900);
    // The lower price is marked by its gradient, while the signs of a sale, the badge and the old
    // price, stay hidden.
    EXPECT_TRUE(price.require<TextGradient>().isEnabled());
    EXPECT_FALSE(part("Box_Friends", "Badges/Sale").isActive());
    EXPECT_FALSE(part("Box_Friends", "Price/Old").isActive());
}

TEST_F(StoreScreenTest, ALockedRoomIsOfferedOnceTheStoryAsksForIt) {
    // With each mission dormant, none can ask for the scanner, so the lock alone decides in the
    // first half.
    for (const auto& [id, mission] : MissionManager::Instance()->MissionStatus)
        mission->missionState = MissionStates::Dormant;
    profile().DepartmentLock(DepartmentType::MRI, true);
    openStore(StoreTabsType::Departments);
    EXPECT_FALSE(card("Room_Scanner"));
    // Just the missions whose objective is the MRI come into the list; the room itself stays
    // locked.
    for (const auto& [id, mission] : MissionManager::Instance()->MissionStatus)
        if (mission->missionData->Objectiveid == "MRI") mission->missionState = MissionStates::InList;
    // The store is closed and opened anew, so that its cards are made with the missions as they
    // are now.
    flow().CloseAllAditiveScenes();
    rest();
    openStore(StoreTabsType::Departments);
    EXPECT_TRUE(card("Room_Scanner"));
}

TEST_F(StoreScreenTest, EachKindOfGoodsOfThePairComesInItsOwnWay) {
    // One pair and what buying its goods must lead to: goods is the name counted in the books,
    // staysOpen says whether the offer's scene is still there afterwards, hasPopUp whether a
    // pop-up is active, and folder is the rank of the box whose prizes are shown.
    struct Case {
        int pair;
        const char* goods;
        bool staysOpen, hasPopUp;
        GachaRank folder;
    };
    // No pair has notes today.
    auto& goods = tables().PopupOfferConsumableEntriesDataMap;
    // The changed copy replaces the row under the same id, and this has to happen before the loop
    // opens the first offer.
    const auto notes = std::make_shared<PopupOfferConsumableEntriesData>(*goods.get("Pair_Sandwich"));
    notes->QORVid = "Study_Small";
    goods.set(notes->Offerid, notes);
    for (const Case& each :
         {Case{0, "EnergyGold", false, true, GachaRank::SPECIAL},
          Case{2, "SoftCurrency", false, false, GachaRank::SPECIAL}, Case{3, "Skill", true, false, GachaRank::NORMAL},
          Case{5, "", false, false, GachaRank::GOLD}}) {
        SCOPED_TRACE(each.pair);
        const auto pair = std::make_shared<ProfilePopupOfferData>();
        pair->offerNumber = each.pair;
        // The offer ends a day from now, so it is still running when it is opened and bought.
        pair->endTimeTicks = (TimeManager::Instance()->CurrentTime() + TimeSpan::fromDays(1)).ticks();
        profile().PopupOfferData = pair;
        // Asks the ledger anew at each call, so the same question serves before and after the
        // purchase.
        const auto owned = [&] { return platform::Publisher::get().ledger().books().amountOf(each.goods); };
        const int before = owned();
        open(std::make_shared<PopupOfferModel>());
        press(part("Goods", "Buy"));

        EXPECT_TRUE(pair->boughtConsumable);
        if (*each.goods) EXPECT_GT(owned(), before);
        // Whatever the goods are, the scene on top after the purchase must be the one with the
        // folder's prizes. The assertion stops here on another scene, since the rank is read
        // through this pointer.
        const auto prizes = std::dynamic_pointer_cast<StoreRecruitmentSceneModel>(
            flow().GetLastSceneControllerOnScreen()->GetSceneModel());
        ASSERT_TRUE(prizes);
        EXPECT_EQ(prizes->gachaBoxRank, each.folder);
        // Looks through the scenes on screen by type, because the prizes now lie on top of the
        // offer.
        EXPECT_EQ(flow().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::WelcomeOffer) != nullptr, each.staysOpen);
        EXPECT_EQ(PopUpManager::Instance()->IsAnyActivePopUp(), each.hasPopUp);
        // The pop-up and the scenes are cleared away, so that the next pair doesn't find what this
        // one left.
        if (each.hasPopUp) PopUpManager::Instance()->CloseCurrentPopUp();
        flow().CloseAllAditiveScenes();
        rest();
    }
}

TEST_F(StoreScreenTest, TheOpenPairIsThatOfTheDayHoweverLongThePlayerWasAway) {
    // Puts a new pair into the profile, as a change of day does, and leaves a scene that is
    // already open alone.
    const auto offer = [](int number, double hoursLeft) {
        const auto pair = std::make_shared<ProfilePopupOfferData>();
        pair->offerNumber = number;
        pair->endTimeTicks = (TimeManager::Instance()->CurrentTime() + TimeSpan::fromHours(hoursLeft)).ticks();
        profile().PopupOfferData = pair;
    };
    offer(0, 20);
    open(std::make_shared<PopupOfferModel>());
    // The component is kept by reference and its text by value, so the comparison below sees
    // whether the open scene rewrites the name in place.
    const Text& person = part("Staff", "Show/StaffCard/Name").require<Text>();
    const std::string before = person.text();
    // The pair changes under the open scene, which isn't opened again; resting must be enough for
    // it to notice.
    offer(1, 18);
    rest();
    EXPECT_NE(person.text(), before);
}

TEST_F(StoreScreenTest, APackIsShownAlsoWhenTheStoreHasClosedMeanwhile) {
    // Set before the purchase, since it decides how the payment goes.
    platform::AppStore::mood = platform::PaymentMood::PaysSilently;
    profile().PlayerRankAndLevel->Level = 3;
    openStore(StoreTabsType::Currencies);
    press(*card("Pack_Starter"));
    // The store is gone before anything about the pack has been shown, and at this point no pop-up
    // may be there.
    flow().CloseAllAditiveScenes();
    rest();
    EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
    // Leaving the game and coming back is what brings the pack up, now without a store to show it
    // in.
    Application::get().setPaused(true);
    Application::get().setPaused(false);
    rest();
    EXPECT_TRUE(World::get().find<PurchaseRewardPopUpItem>());
}

TEST_F(StoreScreenTest, ABuilderAndANurseInAPackBeginAtOnceAndAreShownOnce) {
    const auto builders = GameData::Items()->get(ConsumableType::BuilderConsumable);
    const auto nurse = GameData::Items()->get("Nurse_Yilmaz");
    // A line of a pack names its item by number and its amount as text, so both items can be
    // written in the same way.
    const auto line = [](const auto& item, const char* amount) {
        return std::make_shared<PackageItemData>(
            PackageItemData{.id = std::to_string(item->Data.id), .type = "ITEM", .value = amount});
    };
    const RowList<PackageItemData> lines{line(builders, "480"), line(nurse, "1")};
    // The balances are raised by hand in place of a purchase; giving the rewards afterwards is the
    // step under test.
    builders->Balance(480, "Test", "Test");
    nurse->Balance(1, "Test", "Test");
    settle();
    MissionManager::Instance()->giveStorePackRewards(lines);
    EXPECT_TRUE(ConsumableManager::Instance()->IsBuilderEffectActive());
    const auto record = profile().GetConsumableDescriptor(ConsumableType::BuilderConsumable);
    // The amount of a builder counts in minutes: 480 of them must give an effect of eight hours,
    // measured from its use to its end.
    EXPECT_EQ(record->effectEndFileTime - record->lastUsedFileTime, 480 * TimeSpan::ticksPerMinute);

    // The same lines are entered as a package, so that the pop-up can look them up by this id.
    tables().StoreOfferCurrencyQORVEntriesDataMap.add("builders", lines);
    PurchaseRewardPopUpController::ShowPackage("builders");
    rest();
    // The pack's pop-up and the nurse's card are both there at this moment, which is the one time
    // she may be shown.
    EXPECT_TRUE(World::get().find<PurchaseRewardPopUpItem>());
    EXPECT_TRUE(World::get().find<StaffInfoCard>());
    PopUpManager::Instance()->CloseCurrentPopUp();
    rest();
    EXPECT_FALSE(flow().IsAnyAdditiveSceneActive()) << "the nurse introduces herself once more";
}

}  // namespace
