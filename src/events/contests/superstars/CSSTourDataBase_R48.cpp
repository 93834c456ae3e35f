#include "events/contests/superstars/CSSTourDataBase_R48.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "core/Language.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "factions/members/AllianceManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "ui/text/DayText.h"

using Schedule = Ptr<CSSTourDataSchedule_R44>;

CSSTourDataBase_R48::CSSTourDataBase_R48(std::string_view eventID, const Ptr<QuestData>& quest, int difficulty)
    : rbeID(eventID), difficulty(difficulty), m_quest(quest)
{
}

void CSSTourDataBase_R48::SetCSSList(std::string_view ids)
{
    if (!ids.empty()) CSSList = Split(ids, ';');
}

void CSSTourDataBase_R48::SetCSSSchedules(std::string_view windows)
{
    if (windows.empty()) return;
    m_schedules.clear();
    for (const std::string& window : Split(windows, ';')) m_schedules.Add(New<CSSTourDataSchedule_R44>(window));
}

// ---- The event

// Factions take part in one that runs for all; other events are those that the player has joined.
Ptr<RBEEventData> CSSTourDataBase_R48::GetRBEEventData() const
{
    if (m_event || !RBEManager::HasInstance()) return m_event;
    RBEManager& events = *RBEManager::Instance();
    const Ptr<RBEEventData> row = RBEEventDataManager::Instance().GetDataR42(rbeID);
    if (row && row->EventType == RBEEventType::Faction && events.lastRBEEvents.Contains(row)) m_event = row;
    else if (const Ptr<RBEUser> player = events.GetRBEUserForCSS(rbeID)) m_event = player->Event();
    return m_event;
}

std::string CSSTourDataBase_R48::CurrencyID() const
{
    const Ptr<RBEEventData> event = GetRBEEventData();
    return event ? event->CurrencyID : "";
}

bool CSSTourDataBase_R48::IsRBEActive() const
{
    const Ptr<RBEEventData> event = GetRBEEventData();
    return event && event->EventStatus() == RBE_STATUS::RUNING;
}

bool CSSTourDataBase_R48::IsRBEMeetRequirement() const
{
    const Ptr<RBEEventData> event = GetRBEEventData();
    if (!event || event->IsUnderMaintenance || RBEManager::IsVIPLock(*event)) return false;
    return event->EventType != RBEEventType::Faction || AllianceManager::IsInFaction();
}

Schedule CSSTourDataBase_R48::GetSchedule(int time) const
{
    const int at = time == -1 ? TFUtils::EpochTime() : time;
    return m_schedules.Find([at](const Schedule& window) { return window->IsActive(at); });
}

Schedule CSSTourDataBase_R48::GetScheduleHasHighestRBECurrencyBonus() const
{
    const std::string currency = CurrencyID();
    Schedule best;
    int most = -1;
    if (!currency.empty())
        for (const Schedule& window : m_schedules)
            if (const int bonus = window->GetHighestBonus(currency); bonus > most) {
                most = bonus;
                best = window;
            }
    return best;
}

int64_t CSSTourDataBase_R48::GetEndOf(const CSSTourDataSchedule_R44& window) const
{
    const Ptr<RBEEventData> event = GetRBEEventData();
    return event ? std::min<int64_t>(window.endTime, RBEEventData::SecondsOf(event->EndTime)) : window.endTime;
}

std::string CSSTourDataBase_R48::EndTextOf(const CSSTourDataSchedule_R44& window) const
{
    const DateTime end = DateTime::FromUnix(GetEndOf(window));
    return Language::CurrentLanguage() == LanguageCode::EN ? end.ToText("MMMM dd") : DayText(end);
}

// ---- Bonuses

// Itself, its group, then its stables and eras.
List<std::string> CSSTourDataBase_R48::Match(const WrestlerItem& wrestler, const List<std::string>& ids)
{
    List<std::string> matches;
    const auto take = [&](std::string_view id) {
        if (ids.Contains(std::string(id)) && !matches.Contains(std::string(id))) matches.Add(std::string(id));
    };
    const WrestlerData& row = *wrestler.Form;
    take(row.ID);
    if (!row.SSGroup()) return matches;
    take(row.SSGroup()->ID);
    for (const Ptr<EraAndStableData>& stable : row.Stables())
        if (stable) take(stable->ID);
    for (const Ptr<EraAndStableData>& link : WrestlerLinksDataManager::Instance().GetSSLinkList(row.SSGroup()->ID))
        if (link) take(link->ID);
    return matches;
}

bool CSSTourDataBase_R48::IsFilledCSS(const List<Ptr<WrestlerItem>>& lineup, std::string_view cssID)
{
    if (cssID.empty()) return false;
    return lineup.Any([ids = List<std::string>{std::string(cssID)}](
                          const Ptr<WrestlerItem>& wrestler) { return wrestler && !Match(*wrestler, ids).empty(); });
}

std::optional<int> CSSTourDataBase_R48::GetRBECurrencyBonus(const WrestlerItem& wrestler) const
{
    const Schedule window = GetCurrentSchedule();
    const std::string currency = CurrencyID();
    if (!window || currency.empty()) return std::nullopt;
    const List<std::string> matches = Match(wrestler, GetCSSListActive(window));
    std::optional<int> amount;
    for (const CSSTourDataBonus_R44& bonus : window->bonuses) {
        const bool isForIt = bonus.cssIdentifier.empty() ? !matches.empty() : matches.Contains(bonus.cssIdentifier);
        if (isForIt && bonus.quantity > 0 && bonus.id == currency) amount = bonus.quantity;
    }
    return amount;
}

int CSSTourDataBase_R48::GetHighestRBECurrencyBonus() const
{
    const std::string currency = CurrencyID();
    int highest = 0;
    if (!currency.empty())
        for (const Schedule& window : m_schedules) highest = std::max(highest, window->GetHighestBonus(currency));
    return highest;
}

int CSSTourDataBase_R48::GetRBEPointBonusForPvE(int claimedAt) const
{
    const std::string currency = CurrencyID();
    int highest = 0;
    if (claimedAt != -1 && !currency.empty())
        for (const Schedule& window : m_schedules)
            if (window->IsActive(claimedAt)) highest = std::max(highest, window->GetHighestBonus(currency));
    return highest;
}

bool CSSTourDataBase_R48::CanGiveReward(std::string_view itemID) const
{
    const Schedule window = GetCurrentSchedule();
    if (!window || !IsRBEActive() || !IsRBEMeetRequirement()) return false;
    const List<std::string> active = GetCSSListActive(window);
    return window->bonuses.Any([&](const CSSTourDataBonus_R44& bonus) {
        return bonus.id == itemID && (bonus.cssIdentifier.empty() || active.Contains(bonus.cssIdentifier)) &&
               !IsCompletedForCSS(bonus.cssIdentifier);
    });
}

// ---- How often it still pays

const CSSTourDataBase_R48::Terms* CSSTourDataBase_R48::TermsOf(std::string_view cssID) const
{
    const int place = PlaceOfTerms(cssID);
    return place >= 0 && place < m_terms.Count() ? &m_terms[size_t(place)] : nullptr;
}

bool CSSTourDataBase_R48::IsCompleted() const
{
    if (IsOfQuest()) {
        const Ptr<QuestData> quest = m_quest.Lock();
        return quest && GetClaimedTimestamp(*quest) != -1;
    }
    return !m_terms.empty() && !m_terms.Any([](const Terms& terms) { return !terms.IsDone(); });
}

bool CSSTourDataBase_R48::IsCompletedForCSS(std::string_view cssID) const
{
    if (IsOfQuest()) return IsCompleted();
    const Terms* terms = TermsOf(cssID);
    return !terms || terms->IsDone();
}

bool CSSTourDataBase_R48::IsUnlimitedBonus() const
{
    return m_terms.Any([](const Terms& terms) { return terms.attempts < 1; });
}

int CSSTourDataBase_R48::GetAttemptNumber(std::string_view cssID) const
{
    const Terms* terms = TermsOf(cssID);
    return terms ? terms->attempts : 0;
}
int CSSTourDataBase_R48::GetAttemptedNumber(std::string_view cssID) const
{
    const Terms* terms = TermsOf(cssID);
    return terms ? terms->used : 0;
}
int CSSTourDataBase_R48::GetTotalAttemptNumber() const
{
    int total = 0;
    for (const Terms& terms : m_terms) total += terms.attempts;
    return total;
}
int CSSTourDataBase_R48::GetTotalAttemptedNumber() const
{
    int total = 0;
    for (const Terms& terms : m_terms) total += terms.used;
    return total;
}
void CSSTourDataBase_R48::SetAttemptedNumber(std::string_view cssID, int number)
{
    if (const int place = PlaceOfTerms(cssID); place >= 0 && place < m_terms.Count()) {
        Terms& terms = m_terms[size_t(place)];
        terms.used = std::min(number, terms.attempts);
    }
}

void CSSTourDataBase_R48::Terms::SetCondition(std::string_view text)
{
    if (text.empty()) return;
    const List<std::string> parts = Split(text, ':');
    condition1 = parts[0];
    condition2 = parts.size() > 1 ? parts[1] : "";
}
std::string CSSTourDataBase_R48::GetConditionParam_1(std::string_view cssID) const
{
    const Terms* terms = TermsOf(cssID);
    return terms ? terms->condition1 : "";
}
std::string CSSTourDataBase_R48::GetConditionParam_2(std::string_view cssID) const
{
    const Terms* terms = TermsOf(cssID);
    return terms ? terms->condition2 : "";
}

std::string CSSTourDataBase_R48::GetWinConditionLocString(std::string_view condition)
{
    constexpr std::string_view kBetween = "star_";
    const size_t end = condition.find(kBetween);
    if (end == std::string_view::npos) return {};
    const std::string tier = ToLower(condition.substr(end + kBetween.size()));
    const char* key = tier.find("bronze") != std::string::npos   ? "!!TIER_BRONZE"
                      : tier.find("silver") != std::string::npos ? "!!TIER_SILVER"
                                                                 : "!!TIER_GOLD";
    return ZQXLocalization::Fill("!!R44_WIN_CONDITION", std::string(condition.substr(0, end)), ZQXLocalization::Get(key));
}

// ---- Claims

// The quest keeps only the last claim, which may have been made in the contest before. Ticketed events keep theirs by book.
int CSSTourDataBase_R48::GetClaimedTimestamp(const QuestData& quest) const
{
    if (quest.Chapter() && quest.Chapter()->IsTicketedEventR46()) return GetClaimedTimestampR46(PlayerInfoScript::Books().currentBook);
    if (m_ClaimedTimestamp == -1)
        PlayerInfoScript::Progress().GetQuestCSSClaimed(
            difficulty, QuestDataManager::GetDataWithDifficulty(quest.ID, difficulty), m_ClaimedTimestamp);
    const Ptr<RBEEventData> event = m_ClaimedTimestamp != -1 ? GetRBEEventData() : nullptr;
    if (event && m_ClaimedTimestamp < event->StartTime.ToUnix()) m_ClaimedTimestamp = -1;
    return m_ClaimedTimestamp;
}

int CSSTourDataBase_R48::GetClaimedTimestampR46(const std::string& bookID) const
{
    return m_claimsInBooks.Contains(bookID) ? m_claimsInBooks.Get(bookID) : -1;
}
