// BadgingSystemManager_R48: the badges of books, chapters and their difficulties.
#include "app/home/BadgingSystemManager_R48.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEUtils_R46.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/mail/MailManager.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventDataManager.h"
#include "pvp/PVPHubController.h"
#include "superstars/rows/SSGroupData.h"
#include "tutorial/TutorialController.h"

// Marks of chapters: "chapter_difficulty", in a book that takes tickets "book_chapter_difficulty". A daily chapter is new again
// on each of its days: its marks end in "::" and the time of the day.
static constexpr std::string_view kDay = "::";

std::string BadgingSystemManager_R48::GetChapterBadgeID(std::string_view chapter, int difficulty, std::string_view book)
{
    return (book.empty() ? "" : std::string(book) + "_") + std::string(chapter) + "_" + std::to_string(difficulty);
}

// Ids may contain "_" themselves, so the key is shortened from the front, part by part, until it names a chapter.
static Ptr<ChapterData> ChapterOfMark(std::string_view key)
{
    const size_t end = key.rfind('_');
    if (end == key.npos) return nullptr;
    for (std::string_view id = key.substr(0, end);; id.remove_prefix(id.find('_') + 1)) {
        if (const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(id)) return chapter;
        if (id.find('_') == id.npos) return nullptr;
    }
}

static bool IsOpen(const Ptr<ChapterData>& chapter, int difficulty)
{
    return PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, chapter);
}

// ---- States of the targets. A mark counts for the button that leads to its chapter.

static bool IsOfTheRoad(std::string_view key)
{
    const Ptr<ChapterData> chapter = ChapterOfMark(key);
    return chapter && chapter->QuestLine() == QuestLineEnum::Main;
}
static bool IsOfDailyChapter(std::string_view key) { return key.find(kDay) != key.npos; }
static bool IsOfTournament(std::string_view key) { return PVPHubController::IsTournamentMark(key); }
static bool IsOfVipChapter(std::string_view key)
{
    const Ptr<ChapterData> chapter = ChapterOfMark(key);
    return chapter && chapter->VipReq() > 0;
}
static bool IsOfTour(std::string_view key)
{
    const Ptr<ChapterData> chapter = ChapterOfMark(key);
    return chapter && !chapter->IsFightCard() && !chapter->IsTicketedEventR46();
}
// Its prizes stay for a while, but it is no news any more.
static bool HasEnded(std::string_view bookId)
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBookById(bookId);
    return book && book->GetBookState() == BookState::END;
}
static bool IsOfTicketedTour(std::string_view key)
{
    const Ptr<ChapterData> chapter = ChapterOfMark(key);
    return chapter && chapter->IsTicketedEventR46() && !HasEnded(key.substr(0, key.find("_" + std::string(chapter->ID))));
}
static bool IsOfFightCard(std::string_view key) // its mark is the bare id of its chapter
{
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(key);
    return chapter && chapter->IsFightCard();
}

bool BadgingSystemManager_R48::GetCareerState(CareerTarget target)
{
    switch (target) {
    case CareerTarget::TheRoad: return CheckNewTheRoadBadge(/*addToDict=*/false) || AnyMarked(BadgeGroup::Career, IsOfTheRoad);
    case CareerTarget::Daily: return AnyMarked(BadgeGroup::Career, IsOfDailyChapter);
    case CareerTarget::Showdown: return AnyMarked(BadgeGroup::Career, IsOfTournament);
    case CareerTarget::VIPModes: return AnyMarked(BadgeGroup::Career, IsOfVipChapter);
    case CareerTarget::VSCReset: return !CurrentDispatchedResetVersus.empty() && IsMarked(BadgeGroup::Career, CurrentDispatchedResetVersus);
    case CareerTarget::All:
        return GetCareerState(CareerTarget::TheRoad) || GetCareerState(CareerTarget::Daily) || GetCareerState(CareerTarget::Showdown) ||
               GetCareerState(CareerTarget::VIPModes) || GetCareerState(CareerTarget::VSCReset);
    }
    return false;
}

bool BadgingSystemManager_R48::GetEventState(EventTarget target)
{
    switch (target) {
    case EventTarget::PVE: return AnyMarked(BadgeGroup::Event, IsOfTour);
    case EventTarget::GB: return AnyMarked(BadgeGroup::Event, IsOfFightCard);
    case EventTarget::FF: return CheckFactionFeudComingBadge();
    case EventTarget::VS: return AnyMarked(BadgeGroup::Event, IsOfTournament);
    case EventTarget::Ticket: return AnyMarked(BadgeGroup::Event, IsOfTicketedTour);
    case EventTarget::BossFight: return CheckStipulationBossFightBadge();
    case EventTarget::AllEvents:
        return GetEventState(EventTarget::PVE) || GetEventState(EventTarget::GB) || GetEventState(EventTarget::FF) ||
               GetEventState(EventTarget::VS) || GetEventState(EventTarget::Ticket) || GetEventState(EventTarget::BossFight);
    }
    return false;
}

bool BadgingSystemManager_R48::CheckStipulationBossFightBadge()
{
    return PlayerInfoScript::Player().ListBossFightBookIDs.Any(
        [&](const std::string& book) { return GetBadgeStateForBook(book, BadgeGroup::Event); });
}

void BadgingSystemManager_R48::StartCheckingVSCResetTimeBadge()
{
    if (!IsAsleep() && PVPHubController::Instance()) PVPHubController::Instance()->StartVSCResetTimers();
}

// ---- Chapters

bool BadgingSystemManager_R48::GetBadgetStateForChapterDifficulty(
    BadgeGroup group, const Ptr<ChapterData>& chapter, int difficulty, std::string_view book)
{
    return chapter && IsOpen(chapter, difficulty) && IsMarked(group, GetChapterBadgeID(chapter->ID, difficulty, book));
}

void BadgingSystemManager_R48::SetCrossDiffBadgeForUnlockedChapter(
    BadgeGroup group, const Ptr<ChapterData>& chapter, int difficulty, bool value, std::string_view book)
{
    for (int other = 0; other < MiscParams::Instance().DifficultyTypeCount; ++other)
        if (other != difficulty && IsOpen(chapter, other)) SetBadgeState(group, GetChapterBadgeID(chapter->ID, other, book), value);
}

void BadgingSystemManager_R48::SetCrossDiffBadgeForUnlockedDailyChapter(const Ptr<ChapterData>& chapter, int difficulty, bool value)
{
    for (int other = 0; other < MiscParams::Instance().DifficultyTypeCount; ++other)
        if (other != difficulty && IsOpen(chapter, other)) SetDailyChapterBadgeState(chapter, other, value);
}

void BadgingSystemManager_R48::AddNewBadgeStateForUnlockedChapter(
    const Ptr<ChapterData>& chapter, BadgeGroup group, int difficulty, std::string_view book)
{
    if (chapter && ChapterDataManager::Instance().IsChapterActive(chapter))
        AddNewBadgeState(group, GetChapterBadgeID(chapter->ID, difficulty, book));
}

bool BadgingSystemManager_R48::GetBadgeStateForBook(std::string_view bookId, BadgeGroup group, std::string_view book)
{
    if (IsAsleep() || HasEnded(book)) return false;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(bookId))
        for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty) {
            const std::string key = GetChapterBadgeID(chapter->ID, difficulty, book);
            if (IsOpen(chapter, difficulty) && IsMarkedOrUnknown(group, key)) return true;
        }
    return false;
}

bool BadgingSystemManager_R48::CheckNewTheRoadBadge(bool addToDict)
{
    if (IsAsleep() || (TutorialController::Instance() && TutorialController::Instance()->IsAnyTutorialActive())) return false;
    // Also those of leagues that the player has skipped, and some that open ahead of their league.
    const int reach = PlayerInfoScript::League().CurrentLeagueLevel() + PlayerLeagueConfigDataManager::Instance().LvlBeforeUnlock;
    bool any = false;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetPVEBooks()) {
        if (!chapter->MinLeague().Any([&](int league) { return league <= reach; }) || !IsOpen(chapter, 0)) continue;
        if (addToDict) AddNewBadgeState(BadgeGroup::Career, GetChapterBadgeID(chapter->ID, 0));
        else any |= IsMarked(BadgeGroup::Career, GetChapterBadgeID(chapter->ID, 0));
    }
    return any;
}

// ---- Daily chapters

static std::string DailyPrefix(const ChapterData& chapter, int difficulty)
{
    return BadgingSystemManager_R48::GetChapterBadgeID(chapter.ID, difficulty) + std::string(kDay);
}

static bool IsOfToday(std::string_view key)
{
    const int64_t time = std::atoll(std::string(key.substr(key.rfind(kDay) + kDay.size())).c_str());
    return TFUtils::EpochToDateTime(time).DayOfWeek() == TFUtils::ServerTimeUtc().DayOfWeek();
}

// Answers whether there were any.
static bool RemoveMarksOfOtherDays(Map<std::string, bool>& marks, const std::string& prefix)
{
    return marks.RemoveIf([&](const std::string& key, bool) { return key.starts_with(prefix) && !IsOfToday(key); });
}

static bool HasMark(const Map<std::string, bool>& marks, const std::string& prefix)
{
    return std::any_of(marks.begin(), marks.end(), [&](const auto& mark) { return mark.key.starts_with(prefix); });
}

bool BadgingSystemManager_R48::GetDailyChapterBadgeState(const Ptr<ChapterData>& chapter, int difficulty) const
{
    const Marks* marks = IsAsleep() || !chapter ? nullptr : Data().Find(BadgeGroup::Career);
    if (!marks) return false;
    const std::string prefix = DailyPrefix(*chapter, difficulty);
    return std::any_of(marks->begin(), marks->end(), [&](const auto& mark) { return mark.value && mark.key.starts_with(prefix); });
}

void BadgingSystemManager_R48::SetDailyChapterBadgeState(const Ptr<ChapterData>& chapter, int difficulty, bool value)
{
    Marks* marks = IsAsleep() || !chapter ? nullptr : Data().Find(BadgeGroup::Career);
    if (!marks) return;
    for (auto& [key, state] : *marks)
        if (key.starts_with(DailyPrefix(*chapter, difficulty)) && std::exchange(state, value) != value) m_isDirty = true;
}

void BadgingSystemManager_R48::AddNewBadgeStateForDailyChapter(const Ptr<ChapterData>& chapter, int difficulty)
{
    if (IsAsleep() || !chapter) return;
    const std::string prefix = DailyPrefix(*chapter, difficulty);
    Marks& marks = Data().Make(BadgeGroup::Career);
    if (RemoveMarksOfOtherDays(marks, prefix)) m_isDirty = true;
    if (!HasMark(marks, prefix)) SetBadgeState(BadgeGroup::Career, prefix + std::to_string(TFUtils::EpochTime()), true);
}

void BadgingSystemManager_R48::UpdateDailPVEBadgeAfterAutoClaim()
{
    constexpr int kDifficulties = 3;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Career)) {
        if (chapter->VipReq() > 0) continue;
        const int claimed = std::min(kDifficulties, chapter->DailyClaimSegment().Count());
        for (int difficulty = 0; difficulty < claimed; ++difficulty) SetDailyChapterBadgeState(chapter, difficulty, false);
    }
    DispatchCareerBadgeChanged(int(CareerTarget::Daily));
}

// ---- What is no longer there

static bool IsOfCurrentGacha(std::string_view key)
{
    List<std::string> ids;
    for (const Ptr<GachaEventStatus>& gacha : GachaEventDataManager::Instance().GetCurrentEvents()) ids.Add(gacha->Event->ID);
    if (SBGManager::Instance())
        for (const Ptr<SBGDataResponse>& box : SBGManager::Instance()->ActiveSBGEvents) ids.Add(box->ID);
    for (const std::string& id : ids)
        for (GachaBadgeType type : All<GachaBadgeType>())
            if (BadgingSystemManager_R48::GetGachaKey(id, type) == key) return true;
    return false;
}

bool BadgingSystemManager_R48::IsOutdated(BadgeGroup group, std::string_view key) const
{
    switch (group) {
    case BadgeGroup::Career:
    case BadgeGroup::Event: {
        const Ptr<ChapterData> chapter = ChapterOfMark(key.substr(0, key.find(kDay)));
        return chapter && !ChapterDataManager::Instance().IsChapterActive(chapter);
    }
    case BadgeGroup::RBE: // before the contests are known, all would seem gone and come back as new
        return IsRBEDataReady &&
               !RBEManager::Instance()->lastRBEEvents.Any([&](const Ptr<RBEEventData>& event) { return event->ID == key; });
    case BadgeGroup::Roster: // a poster that came before the roster has marked its superstar even if the player owns that one
        return !SSGroupDataManager::Instance().GetData(key) || PlayerInfoScript::Resources().GetWrestlerBySSGroupID(key);
    case BadgeGroup::Gacha: return key != "Loot" && !IsOfCurrentGacha(key);
    case BadgeGroup::ProfileMess:
    case BadgeGroup::ProfileRewards:
        return MailManager::Instance() && MailManager::Instance()->IsGone(key, /*isMessage=*/group == BadgeGroup::ProfileMess);
    default: return false;
    }
}
