#pragma once

#include "engine/base/color.h"
#include "game/core/game.h"
#include "game/data/types/staff_rank.h"

/// What colours say about staff, wherever they show.
namespace game::StaffColors {

constexpr Color rgb(int value) {
    return {static_cast<float>(value >> 16 & 255) / 255, static_cast<float>(value >> 8 & 255) / 255,
            static_cast<float>(value & 255) / 255, 1};
}

inline constexpr Color exhaustedAtWork = rgb(0xef5b5b), freshInBreakRoom = rgb(0x3fb768);

/// The colour of the frame around a face.
constexpr Color GetColorForStaffRank(StaffRank rank) {
    switch (rank) {
        case StaffRank::SILVER: return rgb(0xbcc7dc);
        case StaffRank::GOLD: return rgb(0xffcf5c);
        case StaffRank::DIAMOND: return rgb(0xa58bf5);
        default: return rgb(0xffffff);
    }
}

/// The wall behind a portrait, from the top to the bottom.
struct Wall {
    Color top, bottom;
};
constexpr Wall GetEffiencyColorForStaffRank(StaffRank rank) {
    switch (rank) {
        case StaffRank::SILVER: return {rgb(0xeef1f8), rgb(0xbcc7dc)};
        case StaffRank::GOLD: return {rgb(0xfff3c4), rgb(0xffcf5c)};
        case StaffRank::DIAMOND: return {rgb(0xe9dcff), rgb(0xa58bf5)};
        default: return {rgb(0xe3f1ff), rgb(0xbcdcfb)};
    }
}

/// The colour of an energy bar: green; yellow below 66 %, and red below 33 %.
constexpr Color GetColorForCurrentEnergy(float share) {
    return share >= 0.66f ? rgb(0x3fb768) : share >= 0.33f ? rgb(0xf7b733) : rgb(0xef5b5b);
}

}  // namespace game::StaffColors
