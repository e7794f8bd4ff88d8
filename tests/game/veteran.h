#pragma once

/// A veteran is a player whose story is over and whose guides are seen, with a new player's rooms and money. Tests of
/// one part of the game begin as one, so that no story leads elsewhere. What comes at any time comes for a veteran too.
namespace Veteran {

/// True between two frames of the game's start: tables and profile are read, and no mission has begun.
bool canBeMade();
/// Throws at any other moment. A player who has played before stays as they are.
void make();

}  // namespace Veteran
