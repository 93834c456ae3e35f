#include "events/hubs/EventCarouselData.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/ProtoTable.h"
#include "data/tables/EventCarouselProtobuf.pb.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

PROTO_TABLE(0, EventCarouselDataManager, "db_EventCarousel.data", EventCarouselProto)

static List<std::string> ReadList(std::string_view text) { return text.empty() ? List<std::string>() : Split(text, ','); }

// "255,128,0", with or without a fourth number for the opacity.
void EventCarouselData::ReadColor(std::string_view text)
{
    const List<std::string> numbers = ReadList(text);
    if (numbers.size() < 3) return;
    auto share = [&](size_t place) {
        float number = 0;
        return TryParseNumber(numbers[place], number) ? number / 255 : 0;
    };
    Color = {share(0), share(1), share(2), numbers.size() > 3 ? share(3) : 1};
    ColorProvided = true;
}

void EventCarouselData::Populate(const EventCarouselDataRaw& raw)
{
    ID = raw.id();
    Type = raw.type();
    m_title = raw.title();
    m_description = raw.tagline();
    Prefab = raw.prefabtemplate();
    MiniPrefab = raw.miniprefabtemplate();
    LinkUri = raw.linkuri();
    Priority = raw.priority();
    ExtraImages = {raw.extraimage1(), raw.extraimage2()};
    Logos = ReadList(raw.logotex());
    Textures = ReadList(raw.textures());
    TexturesForInbox = ReadList(raw.texturesforminiprefab());
    PrizeSlotOption1 = ReadList(raw.prizesslotoption1());
    PrizeSlotOption2 = ReadList(raw.prizesslotoption2());
    StarburstText = ReadList(raw.starbursttext());
    StarburstNum = ReadList(raw.starburstnum());
    ReadColor(raw.bgcolor());
    StartDate = ReadUtcDate(raw.startdate());
    EndDate = ReadUtcDate(raw.enddate());
}

COLUMNS(EventCarouselData)
{
    COLUMN("ID", ID)
    COLUMN("Type", Type)
    COLUMN("Title", m_title)
    COLUMN("Tagline", m_description)
    COLUMN("PrefabTemplate", Prefab)
    COLUMN("MiniPrefabTemplate", MiniPrefab, "frontEnd_mail_event_tile")
    COLUMN("LinkUri", LinkUri)
    COLUMN("Priority", Priority, 9999)
    ExtraImages = {record.Text("ExtraImage1"), record.Text("ExtraImage2")};
    Logos = ReadList(record.Text("LogoTex"));
    Textures = ReadList(record.Text("Textures"));
    TexturesForInbox = ReadList(record.Text("TexturesForMiniPrefab"));
    PrizeSlotOption1 = ReadList(record.Text("PrizesSlotOption1"));
    PrizeSlotOption2 = ReadList(record.Text("PrizesSlotOption2"));
    StarburstText = ReadList(record.Text("StarburstText"));
    StarburstNum = ReadList(record.Text("StarburstNum"));
    ReadColor(record.Text("BGColor"));
    StartDate = ReadUtcDate(record.Text("StartDate"));
    EndDate = ReadUtcDate(record.Text("EndDate"));
}

std::string EventCarouselData::Title() const { return ZQXLocalization::Get(m_title); }
std::string EventCarouselData::Description() const { return ZQXLocalization::Get(m_description); }

bool EventCarouselData::IsActive() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    return (!StartDate || now >= *StartDate) && (!EndDate || now <= *EndDate);
}
