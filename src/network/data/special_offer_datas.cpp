#include "network/data/special_offer_datas.h"

#include "engine/scene/data_asset.h"

namespace Client::Pack {
namespace {

const RegisterDataAsset<SpecialOfferDatas> Offers;

}    // namespace

SpecialOfferData::SpecialOfferData() {
    PackID = "non";
    TitleSpritePath = "Assets/AssetBundles/Textures/Items/SpecialOffers/Headers/Offer_pic_risingstar.png";
    PatternSpritePath = "Assets/AssetBundles/Textures/UI/Offers/PIC_pattern_pins.png";
    BackgroundColor = "#571772";
}

Ref<SpecialOfferData> SpecialOfferDatas::GetPackData(const Text& id) const {
    Ref<SpecialOfferData> found, byDefault;
    for (const Ref<SpecialOfferData>& pack : PackData.OrEmpty()) {
        if (pack->PackID == id) found = pack;
        if (pack->PackID == "non") byDefault = pack;
    }
    return found ? found : byDefault;
}

}    // namespace Client::Pack

using namespace Client::Pack;
RECORDS((SpecialOfferData), (SpecialOfferDatas))
