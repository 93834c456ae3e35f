#include "engine/core/Text.h"

#include "engine/core/Errors.h"

#include <clocale>
#include <cwctype>

namespace {

// Upper and lower case as Unicode has them, whatever language the system is set to.
locale_t Letters()
{
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return letters;
}

char32_t Upper(char32_t c)
{
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 0x20 : c;
    return Letters() ? towupper_l(c, Letters()) : c;
}
char32_t Lower(char32_t c)
{
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 0x20 : c;
    return Letters() ? towlower_l(c, Letters()) : c;
}

template <class F>
std::string ForEachCharacter(std::string_view text, F change)
{
    std::string result(text);
    size_t at = 0; // nearly all texts are plain letters to their end
    for (; at < text.size() && !(text[at] & 0x80); ++at) result[at] = static_cast<char>(change(static_cast<char32_t>(text[at])));
    if (at == text.size()) return result;
    result.resize(at);
    while (at < text.size()) AppendCharacter(result, change(NextCharacter(text, at)));
    return result;
}

// The byte at which the character with this UTF-16 position begins, looking from `at` on.
size_t Skip(std::string_view text, size_t at, int length)
{
    while (at < text.size()) {
        size_t next = at;
        length -= NextCharacter(text, next) > 0xFFFF ? 2 : 1;
        if (length < 0) break;
        at = next;
    }
    return at;
}

// The plain letters of U+00C0 to U+017F.
constexpr std::string_view kPlainLetters = "AAAAAAACEEEEIIIIDNOOOOO*OUUUUYTsaaaaaaaceeeeiiiidnooooo/ouuuuyty"
                                           "AaAaAaCcCcCcCcDdDdEeEeEeEeEeGgGgGgGgHhHhIiIiIiIiIiIiJjKkkLlLlLlL"
                                           "lLlNnNnNnnNnOoOoOoOoRrRrRrSsSsSsSsTtTtTtUuUuUuUuUuUuWwYyYZzZzZzs";
static_assert(kPlainLetters.size() == 0x180 - 0xC0);

char32_t SortingPlace(char32_t c)
{
    if (c >= 0xC0 && c < 0x180) c = kPlainLetters[c - 0xC0];
    c = Lower(c);
    if (c >= '0' && c <= '9') return 0x1000 + c;
    return c < 0x80 && !(c >= 'a' && c <= 'z') ? c : 0x2000 + c;
}

int Sign(auto a, auto b) { return a < b ? -1 : a > b; }

} // namespace

char32_t NextCharacter(std::string_view text, size_t& at)
{
    const unsigned char first = text[at++];
    if (first < 0x80) return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    if (first < 0xC2 || first > 0xF4 || at + more > text.size()) return 0xFFFD;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const unsigned char next = text[at + i];
        if ((next & 0xC0) != 0x80) return 0xFFFD;
        character = character << 6 | (next & 0x3F);
    }
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (character < least[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) return 0xFFFD;
    at += more;
    return character;
}

void AppendCharacter(std::string& text, char32_t c)
{
    if (c < 0x80) {
        text += static_cast<char>(c);
        return;
    }
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = 0xFFFD;
    const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    text += static_cast<char>((0xFF00 >> (more + 1)) | c >> 6 * more);
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (c >> 6 * i & 0x3F));
}

int TextLength(std::string_view text)
{
    int length = 0;
    for (size_t at = 0; at < text.size();) length += NextCharacter(text, at) > 0xFFFF ? 2 : 1;
    return length;
}

std::string CutText(std::string_view text, int length) { return std::string(text.substr(0, Skip(text, 0, length))); }

std::string Substring(std::string_view text, int start, int length)
{
    if (start < 0 || length < 0 || start > TextLength(text))
        throw ArgumentError("no part of the text at " + std::to_string(start) + ", length " + std::to_string(length));
    text.remove_prefix(Skip(text, 0, start));
    return CutText(text, length);
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string result;
    for (size_t at = 0; at < text.size();) {
        char32_t c = NextCharacter(text, at);
        if (c > 0xFFFF) {
            c -= 0x10000;
            result += static_cast<char16_t>(0xD800 | c >> 10);
            c = 0xDC00 | (c & 0x3FF);
        }
        result += static_cast<char16_t>(c);
    }
    return result;
}

std::string FromUtf16(std::u16string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        if (c >= 0xD800 && c < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            c = 0x10000 + ((c & 0x3FF) << 10 | (text[++i] & 0x3FF));
        AppendCharacter(result, c);
    }
    return result;
}

List<std::string> Split(std::string_view text, char separator) { return Split(text, std::string_view(&separator, 1)); }

List<std::string> Split(std::string_view text, std::string_view separator)
{
    List<std::string> pieces;
    for (size_t end; !separator.empty() && (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        pieces.emplace_back(text.substr(0, end));
    pieces.emplace_back(text);
    return pieces;
}

std::string JoinTexts(const List<std::string>& pieces, std::string_view separator)
{
    std::string text;
    for (const std::string& piece : pieces) {
        if (&piece != pieces.data()) text += separator;
        text += piece;
    }
    return text;
}

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\n\r\v\f";
    const size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string ReplaceAll(std::string_view text, std::string_view find, std::string_view with)
{
    if (find.empty()) throw ArgumentError("nothing to replace");
    std::string result;
    for (size_t place; (place = text.find(find)) != text.npos; text.remove_prefix(place + find.size()))
        result.append(text.substr(0, place)).append(with);
    return result.append(text);
}

std::string ToUpper(std::string_view text) { return ReplaceAll(ForEachCharacter(text, Upper), "ß", "SS"); }
std::string ToLower(std::string_view text) { return ForEachCharacter(text, Lower); }

bool IsLetterOrDigit(char32_t c)
{
    if (c < 0x80) return (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z');
    return Letters() && iswalnum_l(c, Letters());
}

int CompareIgnoringCase(std::string_view a, std::string_view b)
{
    size_t i = 0, j = 0;
    while (i < a.size() && j < b.size()) {
        if (const int order = Sign(Upper(NextCharacter(a, i)), Upper(NextCharacter(b, j)))) return order;
    }
    return Sign(i < a.size(), j < b.size());
}

int CompareLinguistic(std::string_view a, std::string_view b)
{
    size_t i = 0, j = 0;
    int accent = 0, letterCase = 0;
    while (i < a.size() && j < b.size()) {
        const char32_t c = NextCharacter(a, i), d = NextCharacter(b, j);
        if (c == d) continue;
        if (const int order = Sign(SortingPlace(c), SortingPlace(d))) return order;
        if (!accent) accent = Sign(Lower(c), Lower(d));
        if (!letterCase) letterCase = Sign(Upper(c) == c, Upper(d) == d);
    }
    if (const int order = Sign(i < a.size(), j < b.size())) return order;
    return accent ? accent : letterCase;
}

bool ContainsIgnoringCase(std::string_view text, std::string_view part) { return ToUpper(text).find(ToUpper(part)) != std::string::npos; }
