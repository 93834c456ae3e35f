#include "pvp/cards/FightCardData.h"
#include "core/EngineUtils.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "data/ProtoTable.h"
#include "data/tables/FightCardsProtobuf.pb.h"
#include "pvp/cards/FightCardSlotTemplateData.h"

PROTO_TABLE(48, FightCardDataManager, "db_FightCards.data", FightCardsProto)

namespace {

std::string ArtPath(const std::string& name) { return name.empty() ? name : "UI/FightCards/" + name; }

bool TryReadDate(std::string_view text, DateTime& date)
{
    const std::optional<DateTime> read = ReadUtcDate(text);
    date = read.value_or(date);
    return read.has_value();
}

// An unknown name leaves the day as it is.
void ReadDay(std::string_view text, EnumText rule, WeekDay& day) { day = Parse(text.substr(0, text.find(',')), day, rule); }

} // namespace

void FightCardData::Populate(const FightCardsDataRaw& raw)
{
    ID = raw.fightcardid();
    GroupID = raw.groupid();
    GroupName = raw.groupname();
    ChapterID = raw.leagueid();
    RewardID = raw.rewardid();
    EventCarouselID = raw.eventcarouselid();
    VipPromotionID = raw.vippromotionid();
    TicketID = raw.ticketid();
    TicketCost = raw.ticketcost();
    SlotNum = raw.fightcardslotnum();
    MinSuperstarsRequired = raw.minsuperstarsrequired();
    SlotID_1 = raw.slotid_1();
    SlotID_2 = raw.slotid_2();
    SlotID_3 = raw.slotid_3();
    BotConstructID = raw.botconstructionid();
    OpponentNum = raw.opponentnum();
    LowestTalent = raw.fightcardlowesttalentmod();
    ModifierAdjustment = raw.fightcardmodifieradjustment();
    BotMoveMod = raw.movepercentmod();
    PrimaryColor_1_str = raw.primarycolor_1();
    PrimaryColor_2_str = raw.primarycolor_2();
    SecondaryColor_1_str = raw.secondarycolor_1();
    SecondaryColor_2_str = raw.secondarycolor_2();
    BattleHubImageOTA = ArtPath(raw.battlehubotaart());
    FightCardHubImageOTA = ArtPath(raw.backgroundotaart());
    BattleHubTileArt = ArtPath(raw.battlehubplate());
    BattleHubIcon = ArtPath(raw.battlehubicon());
    FightCardType = Parse(raw.cardtype(), CardType::Normal);
    ReadTimes(raw.starttime(), raw.endtime(), EnumText::Exact);
}

COLUMNS(FightCardData)
{
    COLUMN("FightCardID", ID)
    COLUMN("GroupID", GroupID)
    COLUMN("GroupName", GroupName)
    COLUMN("LeagueID", ChapterID)
    COLUMN("RewardID", RewardID)
    COLUMN("EventCarouselID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    COLUMN("TicketID", TicketID)
    COLUMN("TicketCost", TicketCost)
    COLUMN("FightCardSlotNum", SlotNum)
    COLUMN("MinSuperstarsRequired", MinSuperstarsRequired)
    COLUMN("SlotID_1", SlotID_1)
    COLUMN("SlotID_2", SlotID_2)
    COLUMN("SlotID_3", SlotID_3)
    COLUMN("BotConstructionID", BotConstructID)
    COLUMN("OpponentNum", OpponentNum)
    COLUMN("FightCardLowestTalentMod", LowestTalent)
    COLUMN("FightCardModifierAdjustment", ModifierAdjustment)
    COLUMN("MovePercentMod", BotMoveMod, 0.33f)
    COLUMN("PrimaryColor_1", PrimaryColor_1_str)
    COLUMN("PrimaryColor_2", PrimaryColor_2_str)
    COLUMN("SecondaryColor_1", SecondaryColor_1_str)
    COLUMN("SecondaryColor_2", SecondaryColor_2_str)
    BattleHubImageOTA = ArtPath(record.Text("BattleHubOTAArt"));
    FightCardHubImageOTA = ArtPath(record.Text("BackgroundOTAArt"));
    BattleHubTileArt = ArtPath(record.Text("BattleHubPlate"));
    BattleHubIcon = ArtPath(record.Text("BattleHubIcon"));
    FightCardType = record.Member("CardType", CardType::Normal);
    ReadTimes(record.Text("StartTime"), record.Text("EndTime"), EnumText::AnyCase);
}

// Each text is a date, or begins with a weekday: "Monday,Wednesday". Where both name a day, that of the end counts.
void FightCardData::ReadTimes(std::string_view start, std::string_view end, EnumText dayNames)
{
    Daily = !start.empty() && !TryReadDate(start, StartTime);
    if (Daily) ReadDay(start, dayNames, DayActive);
    if (!TryReadDate(end, EndTime)) ReadDay(end, dayNames, DayActive);
}

Color FightCardData::GetColorFromString(std::string_view text) { return EngineUtils::ColorFromZQXString(text); }

GenderType FightCardData::GetFightCardGenderType() const
{
    std::optional<GenderType> gender;
    for (const std::string& id : {SlotID_1, SlotID_2, SlotID_3}) {
        const Ptr<FightCardSlotTemplateData> slots = FightCardSlotTemplateDataManager::Instance().GetData(id);
        if (!slots) continue;
        for (const FightCardSlotRequirement& slot : slots->SlotReqs) {
            if (gender && slot.Gender != *gender) return GenderType::Universal;
            gender = slot.Gender;
        }
    }
    return gender.value_or(GenderType::Universal);
}

int64_t FightCardDataManager::TimeUntilFightCardEnd(const Ptr<FightCardData>& card)
{
    if (!card) return 0;
    const DateTime now = TFUtils::ServerTimeUtc();
    DateTime end = card->EndTime;
    if (!end.IsSet() && card->Daily && card->DayActive == now.DayOfWeek()) end = now.Date().AddDays(1);
    return std::max<int64_t>(0, end.ToUnix() - now.ToUnix());
}
