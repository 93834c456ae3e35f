/*
 * Turns the start and end texts of a chapter's table row into time windows and answers from them
 * whether the chapter is open, announced or closed. ReadTimes fills m_times, and the queries below
 * compare those windows with the server's clock. Windows by weekday or day of the month are fixed
 * relative to the day of reading, so they move on only when ReadTimes runs again.
 * CheckChapterAvailability also stores its answer in m_isActive; a chapter started by a league
 * trigger takes its period from the player's league instead.
 */
#include "campaign/ChapterData.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/TextColumn.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "data/MiscParams.h"
#include "data/tables/Chapters_generated.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"

// ChapterData: when a chapter is open.
// The table gives a start or an end as a day, and optionally a time: "15,10:30", "Friday", "2021-02-05,18:00".

static std::optional<int> ParseWeekDay(std::string_view text)
{
    // The name may have blanks around it and any case, but a number has to match exactly.
    for (WeekDay day : All<WeekDay>())
        if (EqualIgnoringCase(Trim(text), NameOf(day)) || text == std::to_string(int(day))) return int(day);
    return std::nullopt;
}

static QuestAvailabilityType KindOf(std::string_view start)
{
    const std::string_view day = start.substr(0, start.find(','));
    // Numbers are tried first, so a start of "3" means the third of the month. It is read as a
    // weekday only where the kind is already Weekly, as for the end of a window that starts on
    // "Friday".
    if (const int number = TFUtils::GetIntValue(day); number >= 1 && number <= 31) return QuestAvailabilityType::Monthly;
    return ParseWeekDay(day) ? QuestAvailabilityType::Weekly : QuestAvailabilityType::Date;
}

static constexpr int kWeek = 7;

// Days of the month are those of this one, weekdays those of the last seven days.
static DateTime ParseDay(const std::string& text, QuestAvailabilityType kind)
{
    const DateTime today = TFUtils::ServerTimeUtc().Date();
    if (kind == QuestAvailabilityType::Date) {
        if (const std::optional<DateTime> date = ReadUtcDate(text)) return *date;
        throw FormatError(text + " is no date");
    }
    if (kind == QuestAvailabilityType::Monthly) {
        // Clamping keeps the day inside this month: "31" becomes the 30th in April.
        const int day = std::clamp(TFUtils::GetIntValue(text), 1, DaysInMonth(today.Year(), today.Month()));
        return today.AddDays(day - today.Day());
    }
    const std::optional<int> weekDay = ParseWeekDay(text);
    if (!weekDay) throw FormatError(text + " is no day of the week");
    // Adding a week keeps the remainder from going negative. On a Wednesday, "Friday" gives (3 - 5
    // + 7) % 7 = 5, the Friday five days ago; "Wednesday" gives 0, today.
    return today.AddDays(-((int(today.DayOfWeek()) - *weekDay + kWeek) % kWeek));
}

static DateTime ParseMoment(std::string_view text, QuestAvailabilityType kind)
{
    const List<std::string> parts = Split(text, ',');
    const DateTime day = ParseDay(parts[0], kind);
    // Without a time the day itself is the moment, so an end of just "Friday" falls at the start
    // of that Friday.
    if (parts.size() < 2) return day;
    const List<std::string> clock = Split(parts[1], ':');
    const DateTime hour = day.AddHours(TFUtils::GetIntValue(clock[0]));
    if (clock.size() >= 2) return hour.AddMinutes(TFUtils::GetIntValue(clock[1]));
    // An hour without minutes is still used: "10" is logged and read as 10:00.
    LogWarning("Trying to parse time. But format is wrong. [" + parts[1] + "]");
    LogWarning("Failed to parse Minutes. [" + parts[1] + "]");
    return hour;
}

// "Thursday to Saturday" and "Sunday" are one stay, which no row can name at once.
static void JoinNeighbours(List<ChapterData::StartEndTime>& times)
{
    for (size_t i = 1; i < times.size();) {
        const double gap = (times[i].StartTime - times[i - 1].EndTime).TotalMinutes();
        // An end at 23:59 and a start at 00:00 lie one minute apart and are joined. Overlapping
        // windows have a negative gap and stay separate. After a join the index stays, so the
        // longer window is compared with its new neighbour. Only entries next to each other in the
        // list are compared.
        if (gap < 0 || gap > 1) {
            ++i;
            continue;
        }
        times[i - 1].EndTime = times[i].EndTime;
        times.RemoveAt(int(i));
    }
}

// The run of each week that goes on, or else the next.
static void PutIntoThisWeek(ChapterData::StartEndTime& time)
{
    // Both days were looked up in the last seven, so the end can come out before the start. On a
    // Wednesday, "Monday" is two days back and "Thursday" six; a week later that Thursday is
    // tomorrow, and the window is running.
    if (time.EndTime < time.StartTime) time.EndTime = time.EndTime.AddDays(kWeek);
    if (time.EndTime >= TFUtils::ServerTimeUtc()) return;
    // A window that is wholly over moves on: on a Wednesday, last Friday to Sunday becomes the
    // coming Friday to Sunday.
    time.StartTime = time.StartTime.AddDays(kWeek);
    time.EndTime = time.EndTime.AddDays(kWeek);
}

void ChapterData::ReadTimes()
{
    constexpr int kColumns = 8;
    m_times.clear();
    m_availability = QuestAvailabilityType::Always;
    for (int column = 0; column < kColumns; ++column) {
        const std::string_view start = TextColumn(*raw, ChaptersFlatBufferDataRaw::VT_STARTTIME1, column);
        const std::string_view end = TextColumn(*raw, ChaptersFlatBufferDataRaw::VT_ENDTIME1, column);
        // The first empty start ends the list; columns after a gap are not read.
        if (start.empty()) break;
        if (end.empty()) {
            LogWarning("No Event end date. You need to set End date as well, if you set a Start date.");
            break;
        }
        // The start decides the kind for both texts, so an end has to be written in the same form.
        // A day that cannot be read throws out of this method.
        m_availability = KindOf(start);
        StartEndTime time{ParseMoment(start, m_availability), ParseMoment(end, m_availability)};
        if (m_availability == QuestAvailabilityType::Date && time.StartTime > time.EndTime) {
            // Dates in the wrong order are brought together by a month. March 5 to February 10
            // becomes March 5 to March 10; March 20 to March 10 becomes February 20 to March 10.
            if (time.StartTime.Day() < time.EndTime.Day()) time.EndTime = time.EndTime.AddMonths(1);
            if (time.StartTime > time.EndTime) time.StartTime = time.StartTime.AddMonths(-1);
        }
        if (m_availability == QuestAvailabilityType::Weekly) PutIntoThisWeek(time);
        m_times.Add(time);
    }
    // Joining comes after the weekly shift, since only then do the windows have their final
    // places.
    JoinNeighbours(m_times);
    m_isActive = m_times.empty();
}

static bool IsOpen(const ChapterData::StartEndTime& time, const DateTime& now)
{
    // Both ends belong to the window.
    return time.IsUnbounded() || (time.StartTime <= now && now <= time.EndTime);
}

bool ChapterData::IsAnnounced(const StartEndTime& time, const DateTime& now) const
{
    const MiscParams& tunables = MiscParams::Instance();
    const int hours = DailyChapter() ? tunables.DailyPvEQuestPreviewHours : tunables.SpecialQuestPreviewHours;
    // With a preview of 24 hours, a start 23 hours away is announced and one 25 hours away is not.
    // A window that has begun no longer counts as announced.
    return time.StartTime > now && (time.StartTime - now).TotalHours() <= hours;
}

// Returns the seconds to the next change: to the end while open, to the start while announced. 0
// can mean closed, but also open without a limit, so callers need m_isActive to tell these apart.
int64_t ChapterData::CheckChapterAvailability()
{
    m_isActive = !LimitedTimeChapter();
    if (m_isActive) return 0;

    const DateTime now = TFUtils::ServerTimeUtc();
    if (IsLeagueTrigger) {
        for (const LeagueTriggerLTT& tour : PlayerInfoScript::League().listTriggerLTT) {
            m_isActive = tour.id == BookID() && tour.startTime <= now.ToUnix() && now.ToUnix() <= tour.endTime;
            // Returns at once, because the next round would overwrite m_isActive.
            if (m_isActive) return tour.endTime - now.ToUnix();
        }
        return 0;
    }
    for (const StartEndTime& time : m_times) {
        m_isActive = IsOpen(time, now);
        // An announced window returns its countdown with m_isActive still false. The first match
        // in the list wins, even if a later window is open.
        if (m_isActive || IsAnnounced(time, now)) return time.IsUnbounded() ? 0 : GetEventChapterTimeLeft(time.StartTime, time.EndTime);
    }
    return 0;
}

int64_t ChapterData::GetEventChapterTimeLeft(const DateTime& start, const DateTime& end)
{
    const DateTime now = TFUtils::ServerTimeUtc();
    // With a start at 100 and an end at 500, the result is 60 at 40, 300 at 200 and -100 at 600.
    return (now < start ? start : end).ToUnix() - now.ToUnix();
}

bool ChapterData::IsPersistentTour() const
{
    return !LimitedTimeChapter() || m_times.Any([](const StartEndTime& time) { return time.IsUnbounded(); });
}

uint32_t ChapterData::GetTimeUntilStart() const
{
    const uint32_t now = TFUtils::EpochTimeUint();
    uint32_t least = UINT32_MAX;
    for (const StartEndTime& time : m_times) {
        const bool isPast = TFUtils::EpochTimeUint(time.StartTime) < now;
        // A start that has passed counts as coming again twelve months later, even if its window
        // is still open. Without windows the result stays UINT32_MAX.
        least = std::min(least, TFUtils::EpochTimeUint(isPast ? time.StartTime.AddMonths(12) : time.StartTime) - now);
    }
    return least;
}

List<double> ChapterData::GetChapterStartTimes() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    List<double> seconds;
    for (const StartEndTime& time : m_times)
        if (time.StartTime > now) seconds.Add((time.StartTime - now).TotalSeconds());
    return seconds;
}

List<DateTime> ChapterData::GetChapterStartDateTimes() const
{
    List<DateTime> starts;
    for (const StartEndTime& time : m_times) starts.Add(time.StartTime);
    return starts;
}

uint32_t ChapterData::GetCSSTourStartTime() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    // 0 stands both for no current window and for one without bounds.
    for (const StartEndTime& time : m_times)
        if (IsOpen(time, now) || IsAnnounced(time, now)) return time.IsUnbounded() ? 0 : TFUtils::EpochTimeUint(time.StartTime);
    return 0;
}

bool ChapterData::IsTimeActiveForCSS() const
{
    if (IsFightCard()) {
        const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(ID);
        return card && card->GetTimeRemaining() > 0;
    }
    const DateTime now = TFUtils::ServerTimeUtc();
    // The last instant is excluded here, unlike in IsOpen: no time is left then.
    const auto counts = [&](const StartEndTime& time) { return (IsOpen(time, now) && now != time.EndTime) || IsAnnounced(time, now); };
    return !LimitedTimeChapter() || m_times.Any(counts);
}

std::string ChapterData::FormatTimeString(int minutes)
{
    // One minute is added before the split, so 59 gives "1:00" and 125 gives "2:06".
    return NumberText((minutes + 1) / 60) + ":" + NumberText((minutes + 1) % 60, "D2");
}
