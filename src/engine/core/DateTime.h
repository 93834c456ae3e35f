#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Errors.h"

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

// A signed length of time in steps of 100 ns.
class Duration {
public:
    static constexpr int64_t kSecond = 10'000'000;

    constexpr Duration() = default;
    static constexpr Duration FromTicks(int64_t ticks) { return Duration(ticks); }
    static Duration FromSeconds(double seconds);
    static Duration FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static Duration FromHours(double hours) { return FromSeconds(hours * 3600); }
    static Duration FromDays(double days) { return FromSeconds(days * 86400); }

    constexpr int64_t Ticks() const { return m_ticks; }
    // Whole parts, as a countdown shows them: 1 day, 2 hours, 3 minutes, 4 seconds.
    constexpr int Days() const { return int(m_ticks / (kSecond * 86400)); }
    constexpr int Hours() const { return int(m_ticks / (kSecond * 3600) % 24); }
    constexpr int Minutes() const { return int(m_ticks / (kSecond * 60) % 60); }
    constexpr int Seconds() const { return int(m_ticks / kSecond % 60); }
    constexpr int Milliseconds() const { return int(m_ticks / (kSecond / 1000) % 1000); }
    // The whole length in one unit.
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalSeconds() const { return double(m_ticks) / kSecond; }

    constexpr Duration operator-() const { return Duration(-m_ticks); }
    constexpr Duration operator+(Duration other) const { return Duration(m_ticks + other.m_ticks); }
    constexpr Duration operator-(Duration other) const { return Duration(m_ticks - other.m_ticks); }
    constexpr auto operator<=>(const Duration&) const = default;

private:
    explicit constexpr Duration(int64_t ticks) : m_ticks(ticks) {}
    int64_t m_ticks = 0;
};

enum class Zone : uint8_t { Unspecified, Utc, Local };
ENUM(WeekDay, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

// A moment between the years 1 and 9999 as a clock shows it, tagged with the zone of that clock.
// Dates compare by what the clock shows, whatever their zones. The smallest date means "not set".
// Texts are invariant: no language of the system changes them.
class DateTime {
public:
    constexpr DateTime() = default;
    // Throws ArgumentError for a date or time that does not exist.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone zone = Zone::Unspecified);
    static DateTime FromTicks(int64_t ticks, Zone zone = Zone::Unspecified); // since the year 1
    static DateTime FromUnix(int64_t seconds);                               // these give UTC
    static DateTime FromUnixMilliseconds(int64_t count);
    static DateTime FromFileTime(int64_t ticks); // since 1601
    static DateTime Max();
    static DateTime UtcNow();
    static DateTime Now();

    // The general forms: ISO 8601, "2018-01-30 08:00:00", "1/30/2018 8:00 AM", "30 Jan 2018". With a zone in the text the
    // result is local time, else unspecified. A bare name of a weekday is no date. Parse throws FormatError.
    static DateTime Parse(std::string_view text);
    static bool TryParse(std::string_view text, DateTime& date);
    static DateTime ParseExact(std::string_view text, std::string_view pattern);
    static bool TryParseExact(std::string_view text, std::string_view pattern, DateTime& date);

    // By a pattern such as "yyyy-MM-dd HH:mm:ss", or by a letter: "d" date, "t" time, "g" and "G" both,
    // "s" and "o" for other programs, "u" and "R" for servers. Without a pattern as "G".
    std::string ToText(std::string_view pattern = {}) const;

    bool IsSet() const { return m_ticks != 0; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    WeekDay DayOfWeek() const { return WeekDay((m_ticks / (Duration::kSecond * 86400) + 1) % 7); }
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    DateTime Date() const { return *this - TimeOfDay(); }
    Duration TimeOfDay() const { return Duration::FromTicks(m_ticks % (Duration::kSecond * 86400)); }
    int64_t Ticks() const { return m_ticks; }
    Zone GetZone() const { return m_zone; }

    DateTime ToUtc() const;                                           // an unspecified time counts as local
    DateTime ToLocal() const;                                         // an unspecified time counts as UTC
    DateTime As(Zone zone) const { return FromTicks(m_ticks, zone); } // the same clock reading in another zone
    int64_t ToUnix() const; // seconds of the clock reading, without a change of zone; cut toward zero
    int64_t ToUnixMilliseconds() const;
    int64_t ToFileTime() const { return ToUtc().m_ticks - FileTimeStart(); }

    DateTime operator+(Duration time) const; // throws OverflowError outside the years 1 to 9999, as all that follow
    DateTime operator-(Duration time) const { return *this + -time; }
    Duration operator-(const DateTime& other) const { return Duration::FromTicks(m_ticks - other.m_ticks); }
    DateTime AddSeconds(double count) const { return *this + Duration::FromSeconds(count); }
    DateTime AddMinutes(double count) const { return *this + Duration::FromMinutes(count); }
    DateTime AddHours(double count) const { return *this + Duration::FromHours(count); }
    DateTime AddDays(double count) const { return *this + Duration::FromDays(count); }
    DateTime AddMonths(int count) const; // the 31st becomes the last day of a shorter month
    std::strong_ordering operator<=>(const DateTime& other) const { return m_ticks <=> other.m_ticks; }
    bool operator==(const DateTime& other) const { return m_ticks == other.m_ticks; }

private:
    static int64_t FileTimeStart();

    int64_t m_ticks = 0;
    int32_t m_offset = 0; // of local time, in seconds: an hour that comes twice when the clocks change stays the right one
    Zone m_zone = Zone::Unspecified;
};

int DaysInMonth(int year, int month); // throws ArgumentError for a month outside 1 to 12
