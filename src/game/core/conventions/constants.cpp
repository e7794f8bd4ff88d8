#include "game/core/conventions/constants.h"

#include "engine/assets/content.h"
#include "engine/base/json.h"
#include "engine/base/numbers.h"
#include "engine/text/hash.h"
#include "engine/text/localisation.h"
#include "engine/text/unicode.h"
#include "engine/ui/text.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/data/naming.h"
#include "game/profile/profile_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace game {

int Constants::RoundToClosestInt(float value) { return saturated<int>(std::round(value)); }

namespace {

void replaceIgnoringCase(std::string& text, const std::string& place, const std::string& name) {
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (std::size_t at = 0;; at += name.size()) {
        const auto found =
            std::search(text.begin() + static_cast<std::ptrdiff_t>(at), text.end(), place.begin(), place.end(), isSame);
        if (found == text.end()) return;
        at = static_cast<std::size_t>(found - text.begin());
        text.replace(at, place.size(), name);
    }
}

}  // namespace

std::string Constants::ParsePlayerHospitalAndPatientName(std::string text, const std::string& patientName) {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    // The first people to greet the player do so before asking for a name.
    const std::string player = profile.PlayerName.empty() ? localised("Rank/Name_Default") : profile.PlayerName;
    replaceIgnoringCase(text, PLAYER_STRING_IDENTIFIER, withoutTagCharacters(player));
    replaceIgnoringCase(text, HOSPITAL_STRING_IDENTIFIER, withoutTagCharacters(profile.HospitalName));
    replaceIgnoringCase(text, PATIENT_STRING_IDENTIFIER, patientName);
    return text;
}

std::string Constants::GetColorForDepartmentVariableInfo(DepartmentLogicType type) {
    switch (type) {
        case DepartmentLogicType::PatientGenerator: return COLOR_TEXT_PATIENT_GENERATOR;
        case DepartmentLogicType::CashGenerator: return COLOR_TEXT_CASH_GENERATOR;
        case DepartmentLogicType::SecondaryCashGenerator: return COLOR_TEXT_SEC_CASH_GENERATOR;
        case DepartmentLogicType::CashLimiter: return COLOR_TEXT_CASH_LIMITER;
        case DepartmentLogicType::EnergyRegenerator: return COLOR_TEXT_ENERGY_REGENERATOR;
        case DepartmentLogicType::ContentUnlocker: return COLOR_TEXT_CONTENT_UNLOCKER;
        case DepartmentLogicType::Research: return COLOR_TEXT_RESEARCH_DEPT;
        case DepartmentLogicType::ExpansionFloor: return COLOR_TEXT_EXPANSION_FLOOR;
        default: return "";
    }
}

std::string Constants::GetDepartmentLocalizedNameByCategory(DepartmentType type) {
    const auto& rows = DataManager::Instance()->RoomsTypeDataMap;
    const auto row = rows.find(type);
    return row == rows.end() ? "" : localised(row->second->Namelocalizedkey);
}

std::string Constants::GetConsumableLocalizedNameByCategory(ConsumableType type, int amount) {
    return localised(Naming::Utilitary::GetConsumableName(type, true, amount));
}

namespace {

struct TimeSymbols {
    std::string days = "d", hours = "h", minutes = "m", seconds = "s";
} symbols;

}  // namespace

void Constants::localizeTimeSymbols() {
    symbols = {localised("General/Days_Symbol"), localised("General/Hours_Symbol"), localised("General/Minutes_Symbol"),
               localised("General/Seconds_Symbol")};
}

std::string Constants::formatTime(TimeSpan time, bool showSeconds) {
    const auto write = [](int large, const std::string& largeSymbol, int small, const std::string& smallSymbol,
                          bool showsZero) {
        const std::string text = std::to_string(large) + largeSymbol;
        return small >= 1 || showsZero ? text + " " + std::to_string(small) + smallSymbol : text;
    };
    if (time.days() >= 1) return write(time.days(), symbols.days, time.hours(), symbols.hours, false);
    if (time.hours() >= 1) return write(time.hours(), symbols.hours, time.minutes(), symbols.minutes, false);
    if (time.minutes() >= 1)
        return write(time.minutes(), symbols.minutes, time.seconds(), symbols.seconds, showSeconds);
    return std::to_string(time.seconds()) + symbols.seconds;
}

void Constants::formatTimeAndSetText(const Ref<Text>& label, TimeSpan time, bool showSeconds) {
    if (label) label->setText(formatTime(time, showSeconds));
}

std::string Constants::formatTimeCustom(TimeSpan time, TimeFormatLevelOfDetail level) {
    const auto part = [](std::int64_t number, const std::string& symbol) {
        return fmt::format("{:02}{} ", number, symbol);
    };
    const auto whole = [&](std::int64_t ticksOfUnit) { return time.ticks() / ticksOfUnit; };
    const std::string minutes = part(time.minutes(), symbols.minutes), seconds = part(time.seconds(), symbols.seconds);
    switch (level) {
        case TimeFormatLevelOfDetail::Days:
            return (time.days() >= 1 ? fmt::format("{}{} ", time.days(), symbols.days) : "") +
                   part(time.hours(), symbols.hours) + minutes + seconds;
        case TimeFormatLevelOfDetail::Hours:
            return part(whole(TimeSpan::ticksPerHour), symbols.hours) + minutes + seconds;
        case TimeFormatLevelOfDetail::Minutes: return part(whole(TimeSpan::ticksPerMinute), symbols.minutes) + seconds;
        case TimeFormatLevelOfDetail::Seconds: return part(whole(TimeSpan::ticksPerSecond), symbols.seconds);
    }
    return "";
}

std::string Constants::createHash(const std::vector<std::string>& texts) {
    const auto settings = Json::parse(Content::get().text("config/hash.json"));
    return sha1(sha1(Json(texts).dump()) + settings.at("salt").get<std::string>());
}

bool Constants::checkHash(const std::vector<std::string>& texts, std::string_view hash) {
    return createHash(texts) == hash;
}

namespace {

template <class Point>
Point nearestOnSegment(Point from, Point to, Point point) {
    const Point way = to - from;
    const float squaredLength = glm::dot(way, way);
    if (squaredLength == 0) return from;
    return from + way * std::clamp(glm::dot(point - from, way) / squaredLength, 0.f, 1.f);
}

}  // namespace

glm::vec3 Constants::closestPointOnLine(glm::vec3 a, glm::vec3 b, glm::vec3 point) {
    return nearestOnSegment(a, b, point);
}
glm::vec2 Constants::closestPointOnLine(glm::vec2 v, glm::vec2 w, glm::vec2 point) {
    return nearestOnSegment(v, w, point);
}

std::optional<Constants::LineIntersection> Constants::hasLineIntersection(glm::vec2 start1, glm::vec2 end1,
                                                                          glm::vec2 start2, glm::vec2 end2) {
    const auto cross = [](glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; };
    const glm::vec2 way1 = end1 - start1, way2 = end2 - start2, between = start2 - start1;
    const float denominator = cross(way1, way2);
    if (denominator == 0) return std::nullopt;
    const LineIntersection at{cross(between, way2) / denominator, cross(between, way1) / denominator};
    const auto isOnSegment = [](float part) { return part >= 0 && part <= 1; };
    return isOnSegment(at.onFirst) && isOnSegment(at.onSecond) ? std::optional(at) : std::nullopt;
}

std::optional<long long> Constants::findEnumNames(const std::vector<EnumMember>& members, std::string_view text) {
    long long value = 0;
    while (true) {
        const std::size_t comma = text.find(',');
        std::string_view name = text.substr(0, comma);
        name.remove_prefix(std::min(name.find_first_not_of(" \t\r\n"), name.size()));
        name = name.substr(0, name.find_last_not_of(" \t\r\n") + 1);

        int number = 0;
        const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
        if (const EnumMember* member = findEnumMember(members, name, true))
            value |= member->value;
        else if (error == std::errc() && end == name.data() + name.size())
            value |= number;
        else
            return std::nullopt;
        if (comma == std::string_view::npos) return value;
        text.remove_prefix(comma + 1);
    }
}

}  // namespace game
