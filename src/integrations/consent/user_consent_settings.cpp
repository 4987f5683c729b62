/*
 * Answers from the settings whether a country needs the consent window and picks the language of
 * its texts: first by the full tag, then by the language alone, then English. It also breaks long
 * button names into two lines.
 */
#include "integrations/consent/user_consent_settings.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/data_asset.h"
#include "foundation/util/ui_utils.h"

namespace Client {
namespace {

constexpr const char* EnglishIso = "en-US";
constexpr std::size_t LongName = 18;

const RegisterDataAsset<UserConsentSettings> SettingsAsset;
const RegisterDataAsset<UserConsentLocalization> LocalizationAsset;

// "de-at" gives "de"; a tag without a hyphen comes back whole. Expects lower case, or "iw" is not
// recognised.
std::string PrimaryPart(const std::string& tag) {
    const std::string part = tag.substr(0, tag.find('-'));
    return part == "iw" ? "he" : part;    // older phones say it so
}

// Skips the continuation bytes, so a letter such as "Ü", two bytes long, counts once.
std::size_t CountLetters(const std::string& text) {
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });    // in UTF-8
}

}    // namespace

// An empty code means that the country is unknown, and then the window is required.
bool UserConsentSettings::IsRequiredToShowForCountryCode(const std::string& code) const {
    return code.empty() ||
           std::ranges::find(countryCodesForShowing.OrEmpty(), Text(code)) != countryCodesForShowing.OrEmpty().end();
}

Ref<UserConsentLanguage> UserConsentLocalization::GetLocalization(const std::string& tag) const {
    const std::string wanted = UIUtils::GetLowerString(tag);
    for (const auto& language : localizations)
        if (UIUtils::GetLowerString(*language->languageIso) == wanted) return language;
    // With texts for "en-US" and "de-DE", the tag "de-AT" fails the first pass and gets "de-DE"
    // here.
    for (const auto& language : localizations)
        if (PrimaryPart(UIUtils::GetLowerString(*language->languageIso)) == PrimaryPart(wanted)) return language;
    // Ends the recursion: the call below asks for this very tag, and without the throw it would
    // repeat forever.
    if (tag == EnglishIso) throw Error("the consent window has no English texts");
    LogError("consent", "Can't find language with iso ", tag, "!");
    return GetLocalization(EnglishIso);
}

// Spaces count as letters: "TERMS AND CONDITIONS" has 20 and breaks before the last word, "TERMS
// OF USE" has 12 and stays. A long name without a space is left as it is.
std::string BreakLongName(std::string name) {
    const std::size_t space = name.rfind(' ');
    if (CountLetters(name) >= LongName && space != std::string::npos) name[space] = '\n';
    return name;
}

}    // namespace Client

RECORDS((Client::UserConsentSettings), (Client::UserConsentLanguage), (Client::UserConsentLocalization))
