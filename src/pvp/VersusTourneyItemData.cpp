#include "pvp/VersusTourneyItemData.h"

#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "social/DeepLinkManager.h"

using Tournaments = VersusTourneyDataManager_R36::Tournaments;

BATCH_TABLE(79, VersusTourneyDataManager_R36, "db_VersusTourney.json", TableFormat::Csv)

// ---- Reading

static std::string PathOrNothing(const std::string& folder, const std::string& name) { return name.empty() ? "" : folder + name; }
static std::string PathOr(const std::string& folder, const std::string& name, const std::string& otherwise)
{
    return folder + (name.empty() ? otherwise : name);
}

COLUMNS(VersusTourneyItemData)
{
    COLUMN("TourneyID", ID)
    COLUMN("TourneyDisplayName", DisplayName)
    COLUMN("LeagueConfigurationID", LeagueConfigurationID)
    COLUMN("RuleTitle", RuleTitle)
    COLUMN("RuleDescription", RuleDescription)
    COLUMN("VSCLimitResetPeriod", VSCLimitResetPeriod, 86400)
    COLUMN("DailyClaimEnabled", DailyClaimEnabled)
    COLUMN("EventCarousel_ID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    COLUMN("QABDesc", QABDesc)
    COLUMN("vfx", Vfx)
    TagType = Parse(record.Text("Tag"), VersusTagType::None, EnumText::OrDigits);
    GenderRequirement = Parse(record.Text("RequirementGender"), GenderRequire::Male, EnumText::OrDigits);
    GenderSlots = {PlayerInfoScript::GetGenderBySlot(GenderRequirement, 0), PlayerInfoScript::GetGenderBySlot(GenderRequirement, 1)};
    QuestString = PVP_QUEST_ID;
    RBEIds = Split(record.Text("RBEIds"), ',');

    // Each of these switches has just one way to say yes.
    IsVisibleWhenInactive = record.Text("IsVisibleWhenInactive") == "1";
    IsShowTimer = record.Text("IsShowTimer") == "1";
    IgnoreQuickAccessBar = EqualIgnoringCase(record.Text("IgnoreQuickAccessBar"), "true");

    BackgroundArt = PathOr("UI/PVPOTA/", record.Text("BackgroundArt"), "FrontEnd_Fight_Panel_2");
    LogoArt = PathOr("UI/EventLogos/", record.Text("LogoArt"), "FrontEnd_EventLogo_Vs");
    BannerTexture = "UI/PVPOTA/" + record.Text("BannerTexture");
    PVPTournamentAdvertisementTemplate = PathOrNothing("UI/Advertisements/", record.Text("AdvertisementPrefab"));
    CSSCardODL = PathOrNothing("UI/RBE/CSScard/", record.Text("CSSCardODL"));

    ReadSchedule(record.Text("Schedule"));
    ReadContest(record);
}

// "2019-05-01 08:00:00_2019-05-08 08:00:00;..."
void VersusTourneyItemData::ReadSchedule(std::string_view text)
{
    for (const std::string& window : Split(text, ';')) {
        const List<std::string> times = Split(window, '_');
        const bool isPair = times.size() >= 2;
        StartTime.Add(isPair ? ReadUtcDate(times[0]).value_or(DateTime()) : DateTime());
        // Without its start, the window would have been open for ever.
        EndTime.Add(StartTime.back().IsSet() ? ReadUtcDate(times[1]).value_or(DateTime()) : DateTime());
    }
}

// ---- Its windows

int VersusTourneyItemData::GetScheduleTimeIndex() const
{
    if (!HasSchedule()) return -1;
    const DateTime now = TFUtils::ServerTimeUtc();
    for (size_t i = 0; i < StartTime.size(); ++i)
        if (StartTime[i] <= now && now < EndTime[i]) return int(i);
    return -1;
}

double VersusTourneyItemData::SecondsUntilNext(const List<DateTime>& times) const
{
    if (!HasSchedule()) return 0;
    const DateTime now = TFUtils::ServerTimeUtc();
    std::optional<DateTime> next;
    for (const DateTime& time : times)
        if (time > now && (!next || time < *next)) next = time;
    return next ? (*next - now).TotalSeconds() : 0;
}

double VersusTourneyItemData::GetSecondsUntilTournamentStart() const { return SecondsUntilNext(StartTime); }
double VersusTourneyItemData::GetSecondsUntilTournamentEnd() const { return SecondsUntilNext(EndTime); }

std::string VersusTourneyItemData::GetTimeText() const
{
    constexpr int kMargin = 60; // s, by when the server has surely opened it
    if (IsActive()) return PlayerInfoScript::BuildSeasonDaysString(int64_t(GetSecondsUntilTournamentEnd()));
    const int64_t left = int64_t(GetSecondsUntilTournamentStart());
    return left < 1 ? ZQXLocalization::Get("!!ENDED")
                    : ZQXLocalization::Fill("!!CONTEST_STARTS_IN", PlayerInfoScript::BuildSeasonDaysString(left + kMargin));
}

DateTime VersusTourneyItemData::GetNearestStartTime() const
{
    if (StartTime.empty()) return {};
    const DateTime now = TFUtils::ServerTimeUtc();
    const auto hasCome = [&](const DateTime& start) { return start.IsSet() && start <= now; };
    const auto begun = std::find_if(StartTime.rbegin(), StartTime.rend(), hasCome);
    return begun == StartTime.rend() ? StartTime.front() : *begun;
}

std::string VersusTourneyItemData::GetBadgeResetID() const
{
    const int window = GetScheduleTimeIndex();
    return window < 0 ? ID : Format("{0}_{1}", ID, window);
}

Ptr<QuestData> VersusTourneyItemData::Quest()
{
    if (!m_quest) m_quest = QuestDataManager::GetDataWithDifficulty(QuestString, 0);
    return m_quest;
}

// ---- As a tour of a contest

bool VersusTourneyItemData::IsUnlockedForCSS() const
{
    return PlayerInfoScript::League().IsFeatureUnlocked(
        TagType == VersusTagType::LO ? FeatureGating::LOShowdown : FeatureGating::DailyShowdown);
}

int VersusTourneyItemData::GetTourTimeLeftForCSS() const { return ToInt(GetSecondsUntilTournamentEnd()); }

int VersusTourneyItemData::GetTourStartTimeForCSS() const
{
    const int window = GetScheduleTimeIndex();
    return window < 0 ? 0 : int(StartTime[size_t(window)].ToUnix());
}

void VersusTourneyItemData::GetTourTitleForCSS(const Ref<Text>& label) const
{
    if (label) label->SetText(ZQXLocalization::Get(DisplayName));
}

void VersusTourneyItemData::DeepLinkToTourForCSS() const
{
    DeepLinkManager::Instance()->JumpToPvPTournament(ID);
    DeepLinkManager::Instance()->StartDeepLinkJump(true);
}

// ---- The table

void VersusTourneyDataManager_R36::PostLoadData()
{
    for (const Ptr<VersusTourneyItemData>& row : GetDatabase()) row->JoinContest(row);
}

static bool IsAnnounced(const Ptr<VersusTourneyItemData>& tournament)
{
    constexpr double kTwoWeeks = 14 * 86400;
    return tournament->IsVisibleWhenInactive && tournament->GetSecondsUntilTournamentStart() < kTwoWeeks &&
           !tournament->isTournamentEnded();
}

Tournaments VersusTourneyDataManager_R36::GetActiveTournaments()
{
    return EngineExtensions::FindAll(GetDatabase(), [](const Ptr<VersusTourneyItemData>& tournament) { return tournament->IsActive(); });
}

Tournaments VersusTourneyDataManager_R36::GetComingSoonTournaments() { return EngineExtensions::FindAll(GetDatabase(), IsAnnounced); }

Tournaments VersusTourneyDataManager_R36::GetVisibleTournaments(VersusTagType tag)
{
    Tournaments active, announced;
    for (const Ptr<VersusTourneyItemData>& tournament : GetDatabase()) {
        if (tag != VersusTagType::None && tournament->TagType != tag) continue;
        if (tournament->IsActive()) active.Add(tournament);
        else if (IsAnnounced(tournament)) announced.Add(tournament);
    }
    StableSort(announced, [](const auto& a, const auto& b) { // what begins next stands first
        return a->GetSecondsUntilTournamentStart() < b->GetSecondsUntilTournamentStart();
    });
    active.AddAll(announced);
    return active;
}
