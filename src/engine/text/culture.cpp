/*
 * Writes numbers with ICU in the manner of a culture. A name becomes a locale, the locale becomes
 * three prepared formatters, and copies of a `Culture` share these through one pointer. `named`
 * checks a name and falls back to the invariant culture, while the private constructor takes it
 * unchecked. The game's culture is one replaceable object behind `gameCulture` and
 * `setGameCulture`.
 */
#include "engine/text/culture.h"

#include "engine/base/log.h"

#include <unicode/locid.h>
#include <unicode/numberformatter.h>

#include <algorithm>
#include <span>

namespace engine {
namespace {

using icu::number::LocalizedNumberFormatter;
using icu::number::NumberFormatter;
using icu::number::Precision;

icu::Locale localeNamed(const std::string& name) {
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale = name.empty() ? icu::Locale::getRoot() : icu::Locale::forLanguageTag(name, status);
    // The game's fonts have no other digits.
    locale.setKeywordValue("numbers", "latn", status);
    return locale;
}

// Only the language is compared, not the region: "es-MX" is known as soon as ICU has some Spanish
// locale.
bool isKnown(const std::string& name) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale locale = icu::Locale::forLanguageTag(name, status);
    std::int32_t count = 0;
    const icu::Locale* available = icu::Locale::getAvailableLocales(count);
    return U_SUCCESS(status) &&
           std::ranges::any_of(std::span(available, static_cast<std::size_t>(count)), [&](const icu::Locale& other) {
               return std::string_view(other.getLanguage()) == locale.getLanguage();
           });
}

std::string nameOfDeviceCulture() {
    const icu::Locale& locale = icu::Locale::getDefault();
    // A device without settings calls itself "POSIX", which writes numbers for programs.
    if (std::string_view(locale.getVariant()) == "POSIX") return "en-US";
    // Language and country alone make the name, so a script or other settings are left out:
    // `zh_Hant_TW` becomes "zh-TW".
    UErrorCode status = U_ZERO_ERROR;
    return icu::Locale(locale.getLanguage(), locale.getCountry()).toLanguageTag<std::string>(status);
}

template <class Number>
std::string written(const LocalizedNumberFormatter& format, Number number) {
    UErrorCode status = U_ZERO_ERROR;
    std::string result;
    // Whole numbers have a path of their own, because a double holds them all exactly only up to
    // 2^53.
    if constexpr (std::is_integral_v<Number>)
        format.formatInt(number, status).toString(status).toUTF8String(result);
    else
        format.formatDouble(number, status).toString(status).toUTF8String(result);
    return result;
}

Culture& currentGameCulture() {
    static Culture culture = Culture::enUs();
    return culture;
}

}  // namespace

// `UNUM_GROUPING_ON_ALIGNED` groups four digits even where a language would leave them alone: 1234
// is "1.234" in Spanish. The percent unit only adds the sign, so the scale has to turn 0.25 into
// 25.
struct Culture::Formats {
    explicit Formats(const icu::Locale& locale)
        : amount(NumberFormatter::withLocale(locale).grouping(UNUM_GROUPING_ON_ALIGNED)),
          fixed(NumberFormatter::withLocale(locale).grouping(UNUM_GROUPING_OFF).roundingMode(UNUM_ROUND_HALFUP)),
          percent(NumberFormatter::withLocale(locale)
                      .unit(icu::NoUnit::percent())
                      .scale(icu::number::Scale::powerOfTen(2))
                      .roundingMode(UNUM_ROUND_HALFUP)) {}

    LocalizedNumberFormatter amount, fixed, percent;
};

// `name_` must stay declared before `formats_`: members are initialised in that order, and the
// formats are made from the name.
Culture::Culture(std::string name)
    : name_(std::move(name)), formats_(std::make_shared<const Formats>(localeNamed(name_))) {}

const Culture& Culture::invariant() {
    static const Culture culture("");
    return culture;
}

const Culture& Culture::enUs() {
    static const Culture culture("en-US");
    return culture;
}

// The device is asked once, at the first call; a later change of its settings doesn't show here.
const Culture& Culture::device() {
    static const Culture culture = named(nameOfDeviceCulture());
    return culture;
}

Culture Culture::named(std::string_view name) {
    if (name.empty()) return invariant();
    if (isKnown(std::string(name))) return Culture(std::string(name));
    log::warning("no culture is named \"{}\"", name);
    return invariant();
}

std::string Culture::formatAmount(std::int64_t amount) const { return written(formats_->amount, amount); }

// `precision` returns a changed copy, so the formatter that other cultures share stays as it is.
std::string Culture::formatFixed(double value, int decimals) const {
    return written(formats_->fixed.precision(Precision::fixedFraction(decimals)), value);
}

std::string Culture::formatPercent(double ratio, int decimals) const {
    return written(formats_->percent.precision(Precision::fixedFraction(decimals)), ratio);
}

const Culture& gameCulture() { return currentGameCulture(); }
// Assigns into the same object, so references that `gameCulture` gave out earlier show the new
// culture too.
void setGameCulture(Culture culture) { currentGameCulture() = std::move(culture); }

}  // namespace engine
