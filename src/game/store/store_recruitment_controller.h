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

/// A folder of letters lies before the player, who opens it: up to three cards fly out and turn over, somebody new
/// among them or what somebody likes. All of it is the player's already.
class StoreRecruitmentController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void destroyed() override;
    /// Opens the folder, then turns all cards over, then leaves.
    void OnBackTransition() override;

    void OnUnboxRecruitmentItem();
    /// The folder is open: the cards may leave it.
    void OnFolderAnimationReady();
    void OnStaffCollection();
    /// Leads to the hospital, where the player chooses a room for the look that came.
    void OnDepartmentSkinEquip();

    /// A card for notes that come by the piece, and have no row of their own. None for a name that is no stat's.
    static std::optional<TrainingCardEntriesData> GetDummyTrainingCardData(const std::string& TrainingItemTypeName,
                                                                           int amount);

private:
    Routine showCards();
    void OnCardFlipReady();
    static Routine chooseRoomFor(Ref<HospitalMainViewController> hospital, RowPtr<SkinDepartmentEntriesData> skin);

    /// None for what can't be shown.
    void buildCard(const RecruitmentRewardFlowHandler::Prize& prize);
    GachaBaseCardLogic& addCard();
    /// What to fill in; on a card of its own, or held by the colleague who came along again.
    template <class... What>
    void addPrize(const What&... what);
    void toggleTopBarInformation() const;
    /// A letter, a parcel, or what was bought.
    void UpdateBoxContainer();
    /// The player's counters don't tell what is inside.
    void keepBackAmounts();

    Ref<SceneObject> _backButton, _staffCollectionButton, _openBoxButton, _equipNowButton;
    Ref<Text> _headline, _backLabel;
    Ref<Animator> _boxAnimator;
    Ref<Image> _folderImage;
    /// Pictures, by `GachaRank`.
    std::vector<std::string> _folderPictures;
    /// For what comes without anybody.
    std::string _parcelPicture;
    /// Templates: a card that turns over, and what its front can show.
    std::string _cardTemplate, _staffCardTemplate, _prizeTemplate, _duplicatedPrizeTemplate;
    std::vector<Ref<SceneObject>> _cardsPivotTransform;
    double _secondsBetweenCards = 0.3;

    std::shared_ptr<StoreRecruitmentSceneModel> _storeRecruitmentModel;
    std::vector<Ref<GachaBaseCardLogic>> _cards;
    /// On the card of a colleague whom the player has already.
    Ref<SceneObject> _staffDuplicatedTrainingCardContainer;
    bool _isRecruitmentUnboxed = false;
    bool _isSomebodyNew = false;
    /// Among the prizes; none for most boxes.
    RowPtr<SkinDepartmentEntriesData> _wonSkin;
    /// The player's counters lead nowhere meanwhile.
    Hold _hudButtons;
    /// What missions bring waits for as long as nobody knows what is inside.
    Hold _missionChecks;
    /// Until all cards have turned over.
    std::vector<Hold> _amountsKeptBack;
};

}  // namespace game
