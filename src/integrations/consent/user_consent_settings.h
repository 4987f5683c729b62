#pragma once

#include <string>

#include "engine/core/describe.h"

namespace Client {

/// Where players are asked for their consent, a data asset.
struct UserConsentSettings : Record {
    FIELDS((setConsentEvenIfNotShown, bool), (ignoreCountry, bool), (countryCodesForShowing, List<Text>))

    bool IsRequiredToShowForCountryCode(const std::string& code) const;    // also where the country is not known
};

struct UserConsentLanguage : Record {
    FIELDS((languageIso, Text), (GDPRDescription, Text), (GDPRAcceptButton, Text), (GDPRHeader, Text),
           (GDPRTermsButton, Text), (GDPRPrivacyButton, Text))
};

/// What the consent window says, a data asset.
struct UserConsentLocalization : Record {
    FIELDS((localizations, List<Ref<UserConsentLanguage>>))

    /// "es-mx" gets the texts of "es-ES" where it has none of its own; a language without any is greeted in English.
    Ref<UserConsentLanguage> GetLocalization(const std::string& tag) const;
};

/// Names of 18 letters and more break at their last space.
std::string BreakLongName(std::string name);

}    // namespace Client
