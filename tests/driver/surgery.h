#pragma once

#include <string>
#include <vector>

class Player;

/// Opens a surgery. `name` is a mission or a kind of practice, such as Polyp, which begin with their brief, or one
/// operation, op-block or op-block template, which begins at once.
void beginSurgery(Player& player, const std::string& name, int difficulty, const std::string& emergency);

/// Is done with the operation at once, and well.
void heal(Player& player);

/// Takes a tool, by its name.
void takeTool(Player& player, const std::string& name);

/// Leads the finger over the patient, from object to object; one object is tapped.
void stroke(Player& player, const std::vector<std::string>& paths, double seconds);
