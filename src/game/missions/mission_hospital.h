#pragma once

namespace game {

struct MissionStatus;

/// What missions of every kind change in the hospital on the screen. While none is on the screen, nothing of it
/// happens: missions go on in the profile alone.
namespace MissionHospital {

/// Hints (`GodVoice`) are the bubbles that explain a mission.
void showHints(const MissionStatus& mission);
void hideHints(const MissionStatus& mission);
void forgetHints();

/// Show how many missions there are, and whether one can be claimed.
void showListCount();
void showPrizes();
/// The story has come to another season.
void showSeason();

/// A new floor waits to be built. It comes with the claim, whatever the story still has to say about it.
void addFloor();

/// A member of the staff leaves for a mission, and regains no energy there.
void sendOff(int staffId);
/// A member of the staff is back, with nothing to do unless there is other work by now.
void takeBack(int staffId);

}  // namespace MissionHospital
}  // namespace game
