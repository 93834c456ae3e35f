#include "store/offers/OfferDisplayData.h"

#include "data/ProtoTable.h"
#include "data/tables/OfferDisplayProtobuf.pb.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

PROTO_TABLE(0, OfferDisplayDataManager, "db_OfferDisplay.data", OfferDisplayProto)

// The pictures, their captions and their kinds ("Currency:500") stand in lists of their own, which may differ in length.
void OfferDisplayData::Populate(const OfferDisplayDataRaw& raw)
{
    ID = raw.offerdisplayid();
    Gate = raw.gate();
    OfferBackgroundImage = raw.offerbackgroundimage();
    OfferBadgeText = raw.offerbadgetext();
    OfferDescriptionText = raw.offerdescriptiontext();
    DisplayType = Parse(raw.layouttype(), OfferDisplayType::None);
    EnableGlowEffect = raw.enablegloweffect();
    for (int i = 0; i < std::max({raw.offeritemimages_size(), raw.offeritemtexts_size(), raw.offeritemtypes_size()}); ++i) {
        Item& item = Items.emplace_back();
        if (i < raw.offeritemimages_size()) item.image = raw.offeritemimages(i);
        if (i < raw.offeritemtexts_size()) item.text = raw.offeritemtexts(i);
        if (i >= raw.offeritemtypes_size()) continue;
        const List<std::string> parts = Split(raw.offeritemtypes(i), ':');
        item.type = Parse(parts[0], OfferBonusItemTypes::None);
        if (parts.size() > 1 && !TryParseNumber(parts[1], item.amount)) item.amount = 0;
    }
}
