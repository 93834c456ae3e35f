#include "pvp/VersusTourneyItemData.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/CSSManager_R44.h"
#include "events/contests/CSSTourData_R44.h"
#include "events/contests/CSSTourData_R48.h"
#include "events/contests/RBEManager.h"
#include "social/DeepLinkManager.h"

#include <utility>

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

void VersusTourneyItemData::ReadContest(const Record& record)
{
    COLUMN("RBEID", m_contest.eventID)
    if (m_contest.eventID.empty()) return;
    COLUMN("CSSList", m_contest.superstars)
    COLUMN("CSSSchedules", m_contest.schedules)
    COLUMN("CSSInSchedule", m_contest.superstarsBySchedule)
    if (m_contest.superstarsBySchedule.empty()) {
        COLUMN("CSSBonus", m_contest.bonus)
        COLUMN("CSSCondition", m_contest.condition)
        COLUMN("Attempt", m_contest.attempts)
    } else {
        COLUMN("CSSBonus_v2", m_contest.bonus)
        COLUMN("CSSCondition_v2", m_contest.condition)
        COLUMN("CSSAttempt_v2", m_contest.attemptsBySuperstar)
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

Ptr<CSSTourDataBase_R48> VersusTourneyItemData::MakeTourData(const ContestColumns& contest)
{
    if (contest.superstarsBySchedule.empty()) {
        const auto data = New<CSSTourData_R44>(contest.eventID, nullptr, -1);
        data->SetCSSList(contest.superstars);
        data->SetCSSSchedules(contest.schedules);
        data->SetCSSBonusBaseOnSchedule_R44(contest.bonus);
        data->SetCSSCondition_R44(contest.condition);
        data->SetCSSAttemptNumber_R44(contest.attempts);
        return data;
    }
    const auto data = New<CSSTourData_R48>(contest.eventID, nullptr, -1);
    data->SetCSSList(contest.superstars);
    data->SetCSSSchedules(contest.schedules);
    data->SetCSSBonus_R48(contest.superstarsBySchedule, contest.bonus);
    data->SetCSSCondition_R48(contest.condition);
    data->SetCSSAttemptNumber_R48(contest.attemptsBySuperstar);
    return data;
}

Ptr<CSSTourDataBase_R48> VersusTourneyItemData::GetCSSTourData(bool insideCSSTab)
{
    if (m_contest.eventID.empty() || !PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE)) return m_tourData;
    const ContestColumns contest = std::exchange(m_contest, {}); // so it is tried only once
    if (const Ptr<CSSTourDataBase_R48> data = MakeTourData(contest); data->IsValid()) m_tourData = data;
    else if (!insideCSSTab) RBEManager::Instance()->cssManager->RemoveTour(contest.eventID, *this);
    return m_tourData;
}

bool VersusTourneyItemData::IsCSSCompleted() const { return m_tourData && m_tourData->IsCompleted(); }
bool VersusTourneyItemData::IsUnlimitedBonusForCSS() const { return m_tourData && m_tourData->IsUnlimitedBonus(); }
const List<std::string>* VersusTourneyItemData::GetAllCSSList() const { return m_tourData ? &m_tourData->CSSList : nullptr; }
int VersusTourneyItemData::GetTourTimeLeftForCSS() const { return ToInt(GetSecondsUntilTournamentEnd()); }

int VersusTourneyItemData::GetTourStartTimeForCSS() const
{
    const int window = GetScheduleTimeIndex();
    return window < 0 ? 0 : int(StartTime[size_t(window)].ToUnix());
}

bool VersusTourneyItemData::IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    return m_tourData && m_tourData->IsCompletedForCurrentSchedule(schedule);
}

CSSTourProgressData_R44 VersusTourneyItemData::GetTourProgressionDataForCSS(std::string_view cssID) const
{
    if (!m_tourData) return {};
    return {m_tourData->GetAttemptedNumber(cssID), m_tourData->GetAttemptNumber(cssID)};
}

void VersusTourneyItemData::SetTourProgressionForCSS(
    CSSTourProgressData_R44 progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>&) const
{
    if (!label1 || !label2) return;
    label1->SetText(ZQXLocalization::Get("!!R44_WRAPPER_CSSTAB_ATTEMPTS"));
    label2->SetText(Format("{0}/{1}", progress.leftVal, progress.rightVal));
}

void VersusTourneyItemData::GetTourTitleForCSS(const Ref<Text>& label) const
{
    if (label) label->SetText(ZQXLocalization::Get(DisplayName));
}

void VersusTourneyItemData::GetBannerTextureForCSS(const Ref<Image>& image) const
{
    if (image && !CSSCardODL.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(CSSCardODL, image);
}

void VersusTourneyItemData::DeepLinkToTourForCSS() const
{
    DeepLinkManager::Instance()->JumpToPvPTournament(ID);
    DeepLinkManager::Instance()->StartDeepLinkJump(true);
}

// ---- The table

void VersusTourneyDataManager_R36::PostLoadData()
{
    for (const Ptr<VersusTourneyItemData>& row : GetDatabase())
        if (!row->m_contest.eventID.empty()) RBEManager::Instance()->cssManager->AddTour(row->m_contest.eventID, row);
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
    active.AddAll(announced);
    return active;
}
