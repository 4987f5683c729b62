#pragma once

#include "engine/core/describe.h"

namespace Client::Pack {

/// How one special offer looks.
struct SpecialOfferData : Record {
    FIELDS((PackID, Text), (TitleSpritePath, Text), (PatternSpritePath, Text),
           (BackgroundColor, Text))    // as in a web page: "#1a2b3c"
    SpecialOfferData();
};

struct SpecialOfferDatas : Record {
    FIELDS((PackData, List<Ref<SpecialOfferData>>))

    /// The last entry of that name, or else the last that is called "non".
    Ref<SpecialOfferData> GetPackData(const Text& id) const;
};

}    // namespace Client::Pack
