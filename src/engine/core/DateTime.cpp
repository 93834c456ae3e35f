#include "engine/core/DateTime.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int64_t kSecond = Duration::kSecond, kDay = 86400 * kSecond;
constexpr int64_t kUnixStart = 719162 * kDay, kFileTimeStart = 584388 * kDay;
constexpr int64_t kEnd = 3652059 * kDay; // the year 10000

ENUM(MonthName, January = 1, February, March, April, May, June, July, August, September, October, November, December)

struct CalendarDay {
    int year, month, day;
};

// Days since 1 January of the year 1. The year is thought to begin in March, so that a leap day comes last.
int64_t DaysTo(int year, int month, int day)
{
    const int y = month > 2 ? year : year - 1, m = (month + 9) % 12;
    return int64_t{365} * y + y / 4 - y / 100 + y / 400 + (153 * m + 2) / 5 + day - 1 - 306;
}

CalendarDay DayAt(int64_t ticks)
{
    const int days = static_cast<int>(ticks / kDay) + 306;
    int year = static_cast<int>((10000 * int64_t{days} + 14780) / 3652425);
    int rest = days - (365 * year + year / 4 - year / 100 + year / 400);
    if (rest < 0) {
        --year;
        rest = days - (365 * year + year / 4 - year / 100 + year / 400);
    }
    const int m = (100 * rest + 52) / 3060;
    return {year + (m > 9), (m + 2) % 12 + 1, rest - (m * 306 + 5) / 10 + 1};
}

[[noreturn]] void ThrowOutOfRange() { throw OverflowError("a date outside the years 1 to 9999"); }

int64_t InRange(int64_t ticks)
{
    if (ticks < 0 || ticks >= kEnd) ThrowOutOfRange();
    return ticks;
}

// How far local time is ahead when its clocks show this. In the hour that comes twice, the second one is meant.
int LocalOffset(int64_t ticks)
{
    const int64_t shown = (ticks - kUnixStart) / kSecond;
    const int now = Clock::ZoneOffset(shown), before = Clock::ZoneOffset(shown - now);
    return Clock::ZoneOffset(shown - before) == before ? before : now;
}

std::string_view LongPattern(std::string_view pattern)
{
    if (pattern.empty()) return "MM/dd/yyyy HH:mm:ss";
    if (pattern.size() > 1) return pattern;
    switch (pattern[0]) {
    case 'd': return "MM/dd/yyyy";
    case 'D': return "dddd, dd MMMM yyyy";
    case 't': return "HH:mm";
    case 'T': return "HH:mm:ss";
    case 'f': return "dddd, dd MMMM yyyy HH:mm";
    case 'F': return "dddd, dd MMMM yyyy HH:mm:ss";
    case 'g': return "MM/dd/yyyy HH:mm";
    case 'G': return "MM/dd/yyyy HH:mm:ss";
    case 's': return "yyyy-MM-ddTHH:mm:ss";
    case 'u': return "yyyy-MM-dd HH:mm:ssZ";
    case 'o':
    case 'O': return "yyyy-MM-ddTHH:mm:ss.fffffffK";
    case 'r':
    case 'R': return "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
    case 'm':
    case 'M': return "MMMM dd";
    case 'y':
    case 'Y': return "yyyy MMMM";
    default: throw FormatError("unknown date pattern: " + std::string(pattern));
    }
}

// One piece of a pattern: a letter with its count, or 'text' to be taken literally.
struct Piece {
    char letter;
    int count;
    std::string_view text;
};

Piece NextPiece(std::string_view& pattern)
{
    auto take = [&](size_t length) {
        const std::string_view taken = pattern.substr(0, length);
        pattern.remove_prefix(std::min(length, pattern.size()));
        return taken;
    };
    char c = pattern[0];
    if (c == '%' && pattern.size() > 1) { // "%M" is the month alone, where "M" would name a whole pattern
        take(1);
        c = pattern[0];
    }
    if (c == '\'' || c == '"') {
        take(1);
        const std::string_view text = take(std::min(pattern.find(c), pattern.size()));
        take(1);
        return {0, 0, text};
    }
    if (c == '\\') {
        take(1);
        return {0, 0, take(1)};
    }
    if (std::string_view("dMyHhmsftFzK").find(c) == std::string_view::npos) return {0, 0, take(1)};
    const size_t count = std::min(pattern.find_first_not_of(c), pattern.size());
    take(count);
    return {c, static_cast<int>(count), {}};
}

std::string OffsetText(int seconds, bool minutes)
{
    const int size = std::abs(seconds) / 60;
    return (seconds < 0 ? "-" : "+") + NumberText(size / 60, "00") + (minutes ? ":" + NumberText(size % 60, "00") : "");
}

// What a text says about a moment. Members that it does not name stay below 0.
struct Parts {
    int year = -1, month = -1, day = -1, hour = -1, minute = 0, second = 0;
    int64_t fraction = 0;
    int half = -1; // 0 AM, 1 PM
    int weekDay = -1;
    bool hasOffset = false;
    int offset = 0;

    bool Resolve(DateTime& date) const
    {
        int h = std::max(hour, 0);
        if (half == 0 && h > 12) return false;
        if (half == 0 && h == 12) h = 0;
        if (half == 1 && h < 12) h += 12;
        if (h > 23 || minute > 59 || second > 59) return false;
        const DateTime today = DateTime::Now();
        const bool noDate = year < 0 && month < 0 && day < 0;
        const int y = year >= 0 ? year : today.Year();
        int m = month >= 0 ? month : 1, d = day >= 0 ? day : 1;
        if (noDate) {
            m = today.Month();
            d = today.Day();
        }
        if (y < 1 || y > 9999 || m < 1 || m > 12 || d < 1 || d > DaysInMonth(y, m)) return false;
        const int64_t ticks = DaysTo(y, m, d) * kDay + (h * 3600 + minute * 60 + second) * kSecond + fraction;
        const int64_t utc = ticks - offset * kSecond;
        if (utc < 0 || utc >= kEnd) return false;
        if (weekDay >= 0 && static_cast<int>(DateTime::FromTicks(ticks).DayOfWeek()) != weekDay) return false;
        date = hasOffset ? DateTime::FromTicks(utc, Zone::Utc).ToLocal() : DateTime::FromTicks(ticks);
        return true;
    }
};

// Reads from the front of a text.
struct Scanner {
    std::string_view text;

    bool Take(std::string_view expected)
    {
        if (!text.starts_with(expected)) return false;
        text.remove_prefix(expected.size());
        return true;
    }
    void SkipBlanks() { text = text.substr(std::min(text.find_first_not_of(" \t\n\r"), text.size())); }
    int CountDigits() const { return static_cast<int>(std::min(text.find_first_not_of("0123456789"), text.size())); }
    bool Number(int least, int most, int& number)
    {
        const int count = std::min(CountDigits(), most);
        if (count < std::max(least, 1)) return false;
        const bool read = TryParseNumber(text.substr(0, count), number);
        text.remove_prefix(count);
        return read;
    }
    // Digits after the point, in steps of 100 ns; finer ones are dropped.
    bool Fraction(int most, int64_t& ticks)
    {
        const int count = std::min(CountDigits(), most);
        int64_t step = kSecond;
        for (int i = 0; i < count && step > 1; ++i) ticks += (text[i] - '0') * (step /= 10);
        text.remove_prefix(count);
        return count > 0;
    }
    // The name of a month or a weekday, in full or by its first three letters.
    template <NamedEnum Names>
    bool Name(int& number)
    {
        const size_t length =
            std::find_if(text.begin(), text.end(), [](char c) { return (c | 0x20) < 'a' || (c | 0x20) > 'z'; }) - text.begin();
        const std::string_view word = text.substr(0, length);
        for (const auto& [name, value] : EnumInfoOf(Names()).Members()) {
            if (!EqualIgnoringCase(word, name) && !EqualIgnoringCase(word, name.substr(0, 3))) continue;
            number = value;
            text.remove_prefix(length);
            return true;
        }
        return false;
    }
    bool Half(int& half)
    {
        for (std::string_view mark : {"AM", "PM", "A", "P"}) {
            if (!EqualIgnoringCase(text.substr(0, mark.size()), mark)) continue;
            half = mark[0] == 'P';
            text.remove_prefix(mark.size());
            return true;
        }
        return false;
    }
    bool Offset(Parts& parts)
    {
        if (Take("Z") || Take("z")) return parts.hasOffset = true;
        if (text.empty() || (text[0] != '+' && text[0] != '-')) return false;
        const int sign = text[0] == '-' ? -1 : 1;
        text.remove_prefix(1);
        int hours = 0, minutes = 0;
        if (!Number(1, 2, hours)) return false;
        if ((Take(":") || CountDigits() == 2) && !Number(2, 2, minutes)) return false;
        parts.offset = sign * (hours * 3600 + minutes * 60);
        return parts.hasOffset = hours <= 14 && minutes < 60;
    }
};

int FullYear(int year, int digits) { return digits > 2 ? year : year + (year < 30 ? 2000 : 1900); }

// Reads a date whose pattern is not known, word by word. Each step answers false when the text cannot be a date.
class GeneralReader {
public:
    explicit GeneralReader(std::string_view text) : m_scan{Trim(text)} {}

    bool Read(DateTime& date)
    {
        while (true) {
            while (m_scan.Take(",") || m_scan.Take(" ")) {}
            if (m_scan.text.empty()) break;
            if (TakeZone()) continue;
            if (!(m_scan.CountDigits() == 0 ? ReadWord() : ReadDigits())) return false;
        }
        return PlaceLooseNumbers() && (m_parts.month >= 0 || m_parts.hour >= 0) && m_parts.Resolve(date);
    }

private:
    struct Number {
        int value = 0, digits = 0;
        bool IsYear() const { return digits > 2; }
    };

    bool Take(Number& number)
    {
        number.digits = m_scan.CountDigits();
        return m_scan.Number(1, 4, number.value);
    }

    bool TakeZone()
    {
        if (m_parts.hour < 0 || m_parts.hasOffset) return false;
        m_parts.hasOffset = m_scan.Offset(m_parts) || m_scan.Take("GMT") || m_scan.Take("UTC");
        return m_parts.hasOffset;
    }

    // "PM", a month, a weekday, or the "T" between date and time.
    bool ReadWord()
    {
        if (m_parts.hour >= 0 && m_parts.half < 0 && m_scan.Half(m_parts.half)) return true;
        if (m_parts.month < 0 && m_scan.Name<MonthName>(m_parts.month)) {
            if (!m_scan.Take("-")) m_scan.Take("."); // "30-Jan-2018", "Jan. 30"
            return true;
        }
        if (m_parts.weekDay < 0 && m_scan.Name<WeekDay>(m_parts.weekDay)) return true;
        return m_parts.day >= 0 && m_parts.hour < 0 && (m_scan.Take("T") || m_scan.Take("t")) && m_scan.CountDigits() > 0;
    }

    bool ReadDigits()
    {
        Number first;
        if (!Take(first)) return false;
        if (m_scan.Take(":")) return ReadTime(first);
        if (TakeHourAlone(first)) return true;
        if (m_parts.month < 0 && IsAtDateSeparator()) return ReadDate(first);
        if (m_loose.size() == 2 || first.digits > 4) return false;
        m_scan.Take("-"); // "30-Jan-2018"
        m_loose.Add(first);
        return true;
    }

    // What follows the colon in "8:05" and "08:05:30.25".
    bool ReadTime(Number hour)
    {
        if (m_parts.hour >= 0 || hour.digits > 2 || !m_scan.Number(1, 2, m_parts.minute)) return false;
        m_parts.hour = hour.value;
        if (m_scan.Take(":") && !m_scan.Number(1, 2, m_parts.second)) return false;
        return !m_scan.Take(".") || m_scan.Fraction(m_scan.CountDigits(), m_parts.fraction);
    }

    // "8 AM"
    bool TakeHourAlone(Number hour)
    {
        if (m_parts.hour >= 0 || m_parts.day >= 0 || hour.digits > 2) return false;
        Scanner after = m_scan;
        after.SkipBlanks();
        int half = 0;
        if (!after.Half(half) || !(after.text.empty() || after.text[0] == ' ')) return false;
        m_parts.hour = hour.value;
        m_parts.half = half;
        m_scan = after;
        return true;
    }

    bool IsAtDateSeparator() const { return m_scan.text.find_first_of("-/.") == 0 && Scanner{m_scan.text.substr(1)}.CountDigits() > 0; }

    // "2018-01-30" and "2018-01" begin with the year, "1/30/2018" and "1/30" with the month.
    bool ReadDate(Number first)
    {
        const std::string_view separator = m_scan.text.substr(0, 1);
        m_scan.Take(separator);
        Number second, third;
        if (!Take(second)) return false;
        const bool hasThird = m_scan.Take(separator);
        if (hasThird && !Take(third)) return false;
        if (first.IsYear()) {
            m_parts.year = first.value;
            m_parts.month = second.value;
            m_parts.day = hasThird ? third.value : 1;
        } else {
            m_parts.month = first.value;
            m_parts.day = second.value;
            if (hasThird) m_parts.year = FullYear(third.value, third.digits);
        }
        return true;
    }

    bool PlaceLooseNumbers()
    {
        if (m_loose.empty()) return true;
        if (m_parts.month < 0 || m_parts.day >= 0) return false;
        bool isYear = m_loose[0].IsYear();
        for (const Number& number : m_loose) {
            if (isYear) m_parts.year = FullYear(number.value, number.digits);
            else m_parts.day = number.value;
            isYear = !isYear;
        }
        return true;
    }

    Scanner m_scan;
    Parts m_parts;
    List<Number> m_loose; // beside the name of a month: a day and a year, in either order
};

} // namespace

Duration Duration::FromSeconds(double seconds)
{
    // Whole milliseconds, as for a time stamp that came as a fraction of seconds.
    const double ticks = std::round(seconds * 1000) * 10000;
    if (!(std::abs(ticks) < 9.2e18)) throw OverflowError("a duration that is too long");
    return FromTicks(static_cast<int64_t>(ticks));
}

int DaysInMonth(int year, int month)
{
    if (month < 1 || month > 12) throw ArgumentError("there is no month " + std::to_string(month));
    constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    return days[month - 1] + (month == 2 && year % 4 == 0 && (year % 100 != 0 || year % 400 == 0));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Zone zone)
{
    const bool exists = year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth(year, month) &&
                        hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (!exists) throw ArgumentError("a date or time that does not exist");
    *this = FromTicks(DaysTo(year, month, day) * kDay + (hour * 3600 + minute * 60 + second) * kSecond, zone);
}

DateTime DateTime::FromTicks(int64_t ticks, Zone zone)
{
    DateTime date;
    date.m_ticks = InRange(ticks);
    date.m_zone = zone;
    if (zone == Zone::Local) date.m_offset = LocalOffset(ticks);
    return date;
}

DateTime DateTime::FromUnix(int64_t seconds)
{
    if (seconds < -kUnixStart / kSecond || seconds >= (kEnd - kUnixStart) / kSecond) ThrowOutOfRange();
    return FromTicks(kUnixStart + seconds * kSecond, Zone::Utc);
}

DateTime DateTime::FromUnixMilliseconds(int64_t count)
{
    if (count / 1000 < -kUnixStart / kSecond || count / 1000 >= (kEnd - kUnixStart) / kSecond) ThrowOutOfRange();
    return FromTicks(kUnixStart + count * (kSecond / 1000), Zone::Utc);
}

DateTime DateTime::FromFileTime(int64_t ticks)
{
    if (ticks >= kEnd) ThrowOutOfRange();
    return FromTicks(kFileTimeStart + ticks, Zone::Utc);
}

int64_t DateTime::FileTimeStart() { return kFileTimeStart; }
DateTime DateTime::Max() { return FromTicks(kEnd - 1); }
DateTime DateTime::UtcNow() { return FromTicks(kUnixStart + Clock::DeviceMicroseconds() * 10, Zone::Utc); }
DateTime DateTime::Now() { return UtcNow().ToLocal(); }

int DateTime::Year() const { return DayAt(m_ticks).year; }
int DateTime::Month() const { return DayAt(m_ticks).month; }
int DateTime::Day() const { return DayAt(m_ticks).day; }
int DateTime::DayOfYear() const { return static_cast<int>(m_ticks / kDay - DaysTo(Year(), 1, 1)) + 1; }

DateTime DateTime::ToUtc() const
{
    if (m_zone == Zone::Utc) return *this;
    const int64_t offset = m_zone == Zone::Local ? m_offset : LocalOffset(m_ticks);
    return FromTicks(std::clamp<int64_t>(m_ticks - offset * kSecond, 0, kEnd - 1), Zone::Utc);
}

DateTime DateTime::ToLocal() const
{
    if (m_zone == Zone::Local) return *this;
    DateTime date = *this;
    date.m_zone = Zone::Local;
    date.m_offset = Clock::ZoneOffset((m_ticks - kUnixStart) / kSecond);
    date.m_ticks = std::clamp<int64_t>(m_ticks + date.m_offset * kSecond, 0, kEnd - 1);
    return date;
}

int64_t DateTime::ToUnix() const { return (m_ticks - kUnixStart) / kSecond; }
int64_t DateTime::ToUnixMilliseconds() const { return (m_ticks - kUnixStart) / (kSecond / 1000); }

DateTime DateTime::operator+(Duration time) const
{
    int64_t ticks;
    if (__builtin_add_overflow(m_ticks, time.Ticks(), &ticks)) ticks = -1;
    return FromTicks(ticks, m_zone);
}

DateTime DateTime::AddMonths(int count) const
{
    const CalendarDay from = DayAt(m_ticks);
    const int64_t months = int64_t{from.year} * 12 + from.month - 1 + count;
    if (months < 12 || months >= 120000) ThrowOutOfRange();
    const int year = static_cast<int>(months / 12), month = static_cast<int>(months % 12) + 1;
    return FromTicks(DaysTo(year, month, std::min(from.day, DaysInMonth(year, month))) * kDay + m_ticks % kDay, m_zone);
}

std::string DateTime::ToText(std::string_view pattern) const
{
    const CalendarDay day = DayAt(m_ticks);
    const Duration time = TimeOfDay();
    auto padded = [](int number, int places) {
        std::string text = std::to_string(number);
        return text.insert(0, std::max(0, places - static_cast<int>(text.size())), '0');
    };
    auto named = [](std::string_view name, int letters) { return std::string(letters == 3 ? name.substr(0, 3) : name); };
    // These forms are for servers, which take UTC only; an unspecified time is taken as it stands.
    if ((pattern == "R" || pattern == "r" || pattern == "u") && m_zone == Zone::Local) return ToUtc().ToText(pattern);

    std::string text;
    for (std::string_view rest = LongPattern(pattern); !rest.empty();) {
        const Piece piece = NextPiece(rest);
        const int count = piece.count;
        switch (piece.letter) {
        case 'd': text += count < 3 ? padded(day.day, count) : named(NameOf(DayOfWeek()), count); break;
        case 'M': text += count < 3 ? padded(day.month, count) : named(NameOf(MonthName(day.month)), count); break;
        case 'y': text += count < 3 ? padded(day.year % 100, count) : padded(day.year, count); break;
        case 'H': text += padded(time.Hours(), std::min(count, 2)); break;
        case 'h': text += padded((time.Hours() + 11) % 12 + 1, std::min(count, 2)); break;
        case 'm': text += padded(time.Minutes(), std::min(count, 2)); break;
        case 's': text += padded(time.Seconds(), std::min(count, 2)); break;
        case 't': text += std::string_view(time.Hours() < 12 ? "AM" : "PM").substr(0, count); break;
        case 'f':
        case 'F': {
            std::string digits = padded(static_cast<int>(time.Ticks() % kSecond), 7).substr(0, count);
            if (piece.letter == 'F') {
                digits.erase(digits.find_last_not_of('0') + 1);
                if (digits.empty() && text.ends_with('.')) text.pop_back();
            }
            text += digits;
            break;
        }
        case 'z':
        case 'K': {
            const int offset = m_zone == Zone::Utc ? 0 : m_zone == Zone::Local ? m_offset : LocalOffset(m_ticks);
            if (piece.letter == 'z') text += OffsetText(offset, count > 2);
            else if (m_zone == Zone::Utc) text += 'Z';
            else if (m_zone == Zone::Local) text += OffsetText(offset, true);
            break;
        }
        default: text += piece.text; break;
        }
    }
    return text;
}

bool DateTime::TryParseExact(std::string_view text, std::string_view pattern, DateTime& date)
{
    date = {};
    Parts parts;
    Scanner scan{Trim(text)};
    for (std::string_view rest = LongPattern(pattern); !rest.empty();) {
        const Piece piece = NextPiece(rest);
        const int count = piece.count, least = std::min(count, 2);
        const int digits = scan.CountDigits();
        bool fits = true;
        switch (piece.letter) {
        case 'd': fits = count < 3 ? scan.Number(least, 2, parts.day) : scan.Name<WeekDay>(parts.weekDay); break;
        case 'M': fits = count < 3 ? scan.Number(least, 2, parts.month) : scan.Name<MonthName>(parts.month); break;
        case 'y':
            fits = scan.Number(count, std::max(count, 2), parts.year);
            parts.year = FullYear(parts.year, count > 2 ? count : std::min(digits, 2));
            break;
        case 'H':
        case 'h':
            fits = scan.Number(least, 2, parts.hour) && (piece.letter == 'H' || parts.hour <= 12);
            if (piece.letter == 'h' && parts.hour == 12 && pattern.find('t') == pattern.npos) parts.hour = 0;
            break;
        case 'm': fits = scan.Number(least, 2, parts.minute); break;
        case 's': fits = scan.Number(least, 2, parts.second); break;
        case 't': fits = scan.Half(parts.half); break;
        case 'f': fits = digits >= count && scan.Fraction(count, parts.fraction); break;
        case 'F': scan.Fraction(count, parts.fraction); break;
        case 'z': fits = scan.Offset(parts); break;
        case 'K': scan.Offset(parts); break;
        default:
            fits = scan.Take(piece.text) || (piece.text == "." && rest.starts_with('F'));
            if (fits && piece.text == "GMT") parts.hasOffset = true;
            break;
        }
        if (!fits) return false;
    }
    return scan.text.empty() && parts.Resolve(date);
}

DateTime DateTime::ParseExact(std::string_view text, std::string_view pattern)
{
    DateTime date;
    if (!TryParseExact(text, pattern, date))
        throw FormatError("not a date like \"" + std::string(pattern) + "\": \"" + std::string(text.substr(0, 40)) + '"');
    return date;
}

bool DateTime::TryParse(std::string_view text, DateTime& date)
{
    date = {};
    return GeneralReader(text).Read(date);
}

DateTime DateTime::Parse(std::string_view text)
{
    DateTime date;
    if (!TryParse(text, date)) throw FormatError("not a date: \"" + std::string(text.substr(0, 40)) + '"');
    return date;
}
