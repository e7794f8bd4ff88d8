#pragma once

#include "engine/render/mesh_file.h"

#include <string>

namespace tools {

/// How far a zigzag cut is to the side, from -1 to 1, after a part of half its length. It has soft corners, and ends at
/// 0.
float zigzagAt(float part);

/// The place that is operated on: a cloth-like net whose middle rows are folded away in the seam and come out as the
/// inside when the cut opens. It lies in the x-y plane, and outside is towards z.
struct Wound {
    int columns = 120, skinRows = 30, insideRows = 24;
    /// Half of the whole net.
    float width = 1.6f, height = 1.1f;
    /// Half of the open cut, and how deep it is.
    float cutLength = 0.9f, cutWidth = 0.24f, depth = 0.22f;
    /// How soon the skin beside the open cut lies still. On a thin limb it has to, or its outline moves.
    float firmness = 2.2f;
    /// How far the body falls off towards the corners, and how far the seam swings to the side, in a soft bend or to
    /// and fro.
    float bulge = 0, bend = 0, zigzag = 0;
    /// Half of the place without fur, and of the window in the cloth that covers the rest; 0 leaves all bare.
    float shavedLength = 0, shavedWidth = 0.5f, windowLength = 1.2f, windowWidth = 0.72f;
    /// The cut goes through the edge of what it is on, where it is widest, and one looks right through it.
    bool leavesAtEdge = false;
    /// The limb that it is on; else it is on a body under a cloth.
    std::string on;
    /// What presses the skin up from below, and sinks as the cut opens: "Button", "Ball", "Drum", "Bruise",
    /// "Cloud", "Hip" or "Lungs".
    std::string below;

    /// The shapes "closed" and "open". Submesh 0 is the skin, 1 the lining. The channel "fur" tells where fur grows,
    /// and "marks" where the cut begins (yellow) and ends (red), and its right (green) and left (blue) edge.
    engine::MeshFile mesh() const;

    /// Of the body under the place, where the cut is open by a part.
    float heightAt(float x, float y, float open = 0) const;
    /// The channel "fur": the way in which it is combed, and how long it is.
    glm::vec4 furAt(const glm::vec2& at) const;

private:
    /// How much further the net goes, where it is a limb: wide and tall pictures show more than what can be painted.
    float beyond(float part) const;
    int rows() const { return 2 * skinRows + insideRows; }
    /// Closed at 0, wide open at 1. Where the net goes around a limb, this is how it lies before: see `laid`.
    std::vector<glm::vec3> pose(float open) const;
    bool goesAround() const;
    std::vector<glm::vec3> laid(std::vector<glm::vec3> net) const;
    /// The channel "fur" for a net that goes around a limb.
    glm::vec4 furAround(const glm::vec2& at) const;
    /// How high the skin lies in a pose.
    float riseAt(float x, float y, float open) const { return goesAround() ? 0 : heightAt(x, y, open); }
    /// How far the lips part, from 0 to 1; and how far the skin beside them follows: softly, or it would have a step
    /// where the cut ends.
    float gapeAt(float x) const;
    float gapeBeside(float x, float away) const;
    glm::vec3 skin(float x, int row, float middle, float open) const;
    glm::vec3 lining(float x, int row, float middle, float open) const;
    float middleAt(float x) const;
    /// White at the lips, then the soft filling, or what lies there; `open` is its place in the open cut.
    engine::Color colorAt(int row, const glm::vec3& open) const;
    /// Between a row and the one before there is nothing.
    bool isHole(int row) const;
    /// From 0 at the wound's start to 1 at its end.
    float partAt(float x) const;
    glm::vec4 markAt(int row, int column) const;
    /// Where a limb falls off steeply, the net has steps, which fur would show as pleats.
    void soften(std::vector<glm::vec3>& normals) const;
    float columnAt(int column) const;
};

}  // namespace tools
