#pragma once

#include "game/data/index.h"
#include "game/hospital/screen/panel_controller.h"

#include <memory>
#include <optional>

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class GachaBaseCardLogic;
struct SkinDepartmentEntriesData;
struct StoreRecruitmentSceneModel;
struct TrainingCardEntriesData;
namespace RecruitmentRewardFlowHandler {
struct Prize;
}

/// Recruitment is the opening of a box of prizes (`Gacha`): up to three cards fly out and turn over, with new staff or
/// other prizes. All of it is the player's already.
class StoreRecruitmentController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void destroyed() override;
    /// Opens the folder, then turns all cards over, then leaves.
    void OnBackTransition() override;

    void OnUnboxRecruitmentItem();
    /// The folder is open: the cards may leave it.
    void OnFolderAnimationReady();
    void OnStaffCollection();
    /// Leads to the hospital, where the player chooses a room for the look (`Skin`) that came.
    void OnDepartmentSkinEquip();

    /// A card for training notes that come by the piece, and have no row of their own. None for a name that is no
    /// stat's.
    static std::optional<TrainingCardEntriesData> GetDummyTrainingCardData(const std::string& TrainingItemTypeName,
                                                                           int amount);

private:
    Routine showCards();
    void OnCardFlipReady();
    static Routine chooseRoomFor(Ref<HospitalMainViewController> hospital, RowPtr<SkinDepartmentEntriesData> skin);

    /// Adds the card of a prize; one that can't be shown gets none.
    void buildCard(const RecruitmentRewardFlowHandler::Prize& prize);
    GachaBaseCardLogic& addCard();
    /// Shows a prize on a card of its own, or on that of the staff member whom the player had already.
    template <class... What>
    void addPrize(const What&... what);
    void toggleTopBarInformation() const;
    /// Shows the closed box: as it looked in the store, or else as a letter or a parcel.
    void UpdateBoxContainer();

    Ref<SceneObject> _backButton, _staffCollectionButton, _openBoxButton, _equipNowButton;
    Ref<Text> _headline, _backLabel;
    Ref<Animator> _boxAnimator;
    Ref<Image> _folderImage;
    /// Pictures, by `GachaRank`.
    std::vector<std::string> _folderPictures;
    /// The picture of a plain box without a staff member in it.
    std::string _parcelPicture;
    /// Templates: a card that turns over, and what its front can show.
    std::string _cardTemplate, _staffCardTemplate, _prizeTemplate, _duplicatedPrizeTemplate;
    std::vector<Ref<SceneObject>> _cardsPivotTransform;
    double _secondsBetweenCards = 0.3;

    std::shared_ptr<StoreRecruitmentSceneModel> _storeRecruitmentModel;
    std::vector<Ref<GachaBaseCardLogic>> _cards;
    /// Where a prize goes on the card of a staff member whom the player has already.
    Ref<SceneObject> _staffDuplicatedTrainingCardContainer;
    bool _isRecruitmentUnboxed = false;
    bool _isSomebodyNew = false;
    /// The room's look among the prizes; none for most boxes.
    RowPtr<SkinDepartmentEntriesData> _wonSkin;
    /// While this is held, a tap on the player's counters leads nowhere.
    Hold _hudButtons;
    /// Until the prizes are seen, the counters don't tell what is inside.
    Hold _hiddenCounters;
    /// Holds back the checks of missions for as long as the player doesn't know what is inside.
    Hold _missionChecks;
};

}  // namespace game
