#pragma once

#include "engine/base/date_time.h"
#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"
#include "game/surgery/flow/move_type.h"
#include "game/surgery/look/operated_place.h"

#include <glm/vec2.hpp>

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Camera;
class LineRenderer;
struct LoopingMusic;
class SoundClip;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
class BriefSceneController;
class OperationHudLogic;
class OperationQteHudLogic;
class OperationStage;
class QteBlock;
enum class QteStates : int;
struct OperationsMainDataEntriesData;
struct OperationsOpblocksDataEntriesData;

/// Runs one operation of a surgery: its op-blocks (`OpBlock`, its steps) one after the other, and the complications
/// (`Qte`) that interrupt them.
class SurgeryController : public Component {
public:
    // Behind the loading screen
    /// Gets all op-blocks of the operation ready. One that can't be had is left out.
    Routine loadOpblocksRoutine(const OperationsMainDataEntriesData& opData, BriefSceneController& sc);
    void setStitchLine(Ref<LineRenderer> line) { stitchLine = line; }
    bool loaded() const { return _loaded; }
    /// None of the operation's op-blocks could be loaded.
    bool isEmpty() const { return operationBlocks.empty(); }
    /// Where its op-blocks work, in their order; at least one.
    std::vector<OperatedPlace> workPlaces() const;
    /// Where the patient wears a plaster afterwards, or something finer.
    std::vector<OperatedPlace> operatedPlaces() const;

    // Playing
    void Init(BriefSceneController& controller);
    /// The stage's op-block is done. What comes next waits while the game is paused.
    void finishOperationBlock();
    /// Nothing is left to do: the patient is only closed and cheered.
    bool isDone() const;
    /// What is done stays done, however the game ends.
    void keepWin();
    /// The operation is over, or given up.
    void leave();
    /// The player took another tool.
    void changedTool(OperationToolEntries tool);
    OperationToolEntries getCurrentTool() const { return _currentTool; }
    Ref<OperationStage> CurrentOperationStage() const { return _currentOperationStage; }
    bool isStartOperationBlock() const { return _currentOperationBlock == 0; }
    bool isEndOperationBlock() const { return _currentOperationBlock + 1 == static_cast<int>(operationBlocks.size()); }

    // On to the screen around the patient
    Ref<OperationHudLogic> HudLogic() const { return _hudLogic; }
    Ref<OperationQteHudLogic> QteHudLogic() const { return _qteHudLogic; }
    Ref<Camera> getOperationCamera() const;
    Ref<Camera> getLinesCamera() const;

    // Music. What warns of the end goes on playing.
    void StartMusic(const LoopingMusic& musicToPlay, const std::shared_ptr<const SoundClip>& ambienceToPlay,
                    const std::string& snapShotToPlay);
    void StartNextStageMusic();
    bool TryReplayWarningMusic();

    // For the score
    float operationTime() const { return _operationTime; }
    float parTime() const { return _parTime; }
    int surgeryActions() const { return _surgeryActions; }
    void addSurgeryAction(int amount) { _surgeryActions += amount; }
    void addToolEfficiency(float efficiency);
    /// The mean of all efficiencies that were added, from 0 to 1; 0 without any.
    float getToolsEfficiency() const;

    // Complications
    bool hasQte() const { return !loadedQteElements().empty(); }
    /// Warns, fades, and plays the complication of the current op-block. It ends with the surgery.
    void startOpblockQte();
    /// The surgery ends while a complication is about to begin.
    void cancelQteAlert();
    void onFinishQteBlock();
    bool IsPlayingQte() const { return _isPlayingQte; }
    bool InQteAlert() const { return _inQteAlert; }
    void pauseQteAlert();
    void resumeQteAlert();
    void pauseQte();
    void resumeQte();
    bool isQtePaused() const;
    bool isOnQteState(QteStates state) const;
    bool isLastQteBlock() const;

private:
    struct OperationBlock {
        Ref<OperationStage> operationStage;
        MoveType enterCameraType, exitCameraType;
    };

    std::vector<OperatedPlace> placesOf(OperatedPlace (OperationStage::*placeOf)() const) const;
    Routine loadQteRoutine(const OperationsOpblocksDataEntriesData& opBlockData);
    void showOperationBlock(int block);
    Routine goOn();
    /// The names of the blocks of the current op-block's complication, without any that couldn't be loaded.
    std::vector<std::string> loadedQteElements() const;
    Routine runQteStart();
    Routine startQteAndFade();
    Routine endQteAndFade();
    void startQteBlock(bool isFirstQte);
    Ref<QteBlock> activeQte() const;
    /// What the complication has cost counts for the surgery.
    void keepLifeOfQte();
    /// Tells how long a new player took for the first complication.
    void checkForTutorialStepEvent();
    bool isTutorialQte() const;

    Ref<LineRenderer> stitchLine;
    std::vector<OperationBlock> operationBlocks;
    std::map<std::string, Ref<QteBlock>> _qteBlocks;
    OperationToolEntries _currentTool = OperationToolEntries::MAX;
    int _currentOperationBlock = 0;
    Ref<OperationStage> _currentOperationStage;
    Ref<OperationHudLogic> _hudLogic;
    Ref<OperationQteHudLogic> _qteHudLogic;
    float _operationTime = 0, _parTime = 0;
    bool _loaded = false;
    int _surgeryActions = 0;
    bool _isPlayingQte = false, _inQteAlert = false, _pausedQteAlert = false;
    float _sumToolEfficiency = 0;
    int _sumToolEfficiencyAmmount = 0;
    Ref<BriefSceneController> _sceneController;
    Ref<AssetLoaderAsyncOperation> _loader;
    std::vector<std::string> _activeQteConfig;
    int _activeQteStep = 0;
    RoutineHandle _qteStart;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
