#include "factions/feud/FactionFeudData.h"

#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/EngineUtils.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudLeaderboardData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceManager.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "social/DeepLinkManager.h"

TABLE(FactionFeudDataManager, "db_FactionWars.json", TableFormat::OldJson)

// Without a date it is the next Sunday, never today.
static int64_t ReadMoment(const Record& record, std::string_view column)
{
    constexpr int kWeek = 7;
    const std::string text = record.Text(column);
    if (text.empty()) {
        const DateTime today = TFUtils::ServerTimeUtc().Date();
        return today.AddDays(kWeek - int(today.DayOfWeek())).ToUnix();
    }
    if (const std::optional<DateTime> date = ReadUtcDate(text)) return date->ToUnix();
    throw FormatError(text + " is no date");
}

static std::string PathOf(const char* folder, const std::string& name) { return name.empty() ? "" : folder + name; }

COLUMNS(FactionFeudData)
{
    for (const char* needed : {"WarTimer", "MaxMemberPerWar", "MinSuperstarsRequired", "FactionFeudScoringID"})
        if (!record.Has(needed)) throw FormatError("a feud has no " + std::string(needed));
    COLUMN("FactionWarID", ID)
    COLUMN("Name", Name, ID)
    m_carousels = {record.Text("PrepStateCarousel"), record.Text("OpenStateCarousel")};
    m_pushes = {record.Text("PrepStatePushNotification"), record.Text("OpenStatePushNotification")};
    m_massMessages = {record.Text("PrepStateMassMessage"), record.Text("OpenStateMassMessage")};
    COLUMN("VipPromotionID", VipPromotionID)
    startTime = ReadMoment(record, "StartTime");
    endTime = ReadMoment(record, "EndTime");
    priorTime = ReadMoment(record, "PrepTime");
    COLUMN("WarTimer", warTimer)
    COLUMN("MaxMemberPerWar", maxMember)
    COLUMN("MinSuperstarsRequired", MinSuperstarsRequired)
    COLUMN("ConsumableLimit", consumableLimit, 1)
    COLUMN("FactionFeudScoringID", scoringID)
    COLUMN("LeaderboardID", m_leaderboardId)
    ReadContest(record);
    COLUMN("QABDesc", QABDesc)
    COLUMN("IgnoreQuickAccessBar", IgnoreQuickAccessBar)
    COLUMN("vfx", Vfx)
    battleHubOTAArt = PathOf("UI/FactionFeuds/", record.Text("BattleHubOTAArt"));
    backgroundOTAArt = PathOf("UI/FactionFeuds/", record.Text("BackgroundOTAArt"));
    banner = PathOf("UI/FactionFeuds/", record.Text("Banner"));
    CSSCardODL = PathOf("UI/RBE/CSScard/", record.Text("CSSCardODL"));
    primaryColor1 = EngineUtils::ColorFromZQXString(record.Text("PrimaryColor_1"));
    primaryColor2 = EngineUtils::ColorFromZQXString(record.Text("PrimaryColor_2"));
    secondaryColor1 = EngineUtils::ColorFromZQXString(record.Text("SecondaryColor_1"));
    secondaryColor2 = EngineUtils::ColorFromZQXString(record.Text("SecondaryColor_2"));
    for (int slot = 1; slot <= MAX_SLOT; ++slot)
        if (const std::string id = record.Text("FightCardSlot_" + std::to_string(slot)); !id.empty())
            slots.Add(FightCardSlotTemplateDataManager::Instance().GetData(id));
    RBEIds = Split(record.Text("RBEIds"), ',');
}

static int SecondsUntil(int64_t moment) { return int(std::max<int64_t>(moment - TFUtils::EpochTime(), 0)); }
int FactionFeudData::priorTimeLeft() const { return SecondsUntil(startTime); }
int FactionFeudData::activeTimeLeft() const { return SecondsUntil(endTime); }

Ptr<FactionFeudLeaderboardData> FactionFeudData::leaderboard() const
{
    return FactionFeudLeaderboardDataManager::Instance().GetData(m_leaderboardId);
}

// All when its slots differ.
GenderType FactionFeudData::GetFactionFeudGenderType() const
{
    std::optional<GenderType> gender;
    for (const Ptr<FightCardSlotTemplateData>& slot : slots)
        for (const FightCardSlotRequirement& requirement : slot ? slot->SlotReqs : List<FightCardSlotRequirement>())
            if (gender.value_or(requirement.Gender) != requirement.Gender) return GenderType::Universal;
            else gender = requirement.Gender;
    return gender.value_or(GenderType::Universal);
}

// ---- As a tour of a contest

bool FactionFeudData::IsUnlockedForCSS()
{
    return AllianceManager::IsInFaction() && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud);
}

void FactionFeudData::GetTourTitleForCSS(const Ref<Text>& label) const
{
    if (label) label->SetText(ZQXLocalization::Get(Name));
}

void FactionFeudData::DeepLinkToTourForCSS() const { DeepLinkManager::Instance()->HandleOnDeepLinkRequested(FactionFeudManager::kLink); }

void FactionFeudDataManager::PostLoadData()
{
    for (const Ptr<FactionFeudData>& row : GetDatabase()) row->JoinContest(row);
}
