#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// Texts are UTF-8. Lengths and positions count UTF-16 units, since the server's limits do; a cut never splits a character.

int TextLength(std::string_view text);
std::string CutText(std::string_view text, int length);
std::string Substring(std::string_view text, int start, int length = INT32_MAX);

// The character at byte `at`, which moves on behind it. What is no UTF-8 reads as U+FFFD, byte by byte.
char32_t NextCharacter(std::string_view text, size_t& at);
void AppendCharacter(std::string& text, char32_t character);
std::string FromUtf16(std::u16string_view text);
std::u16string ToUtf16(std::string_view text);

// Splitting keeps empty pieces; an empty text is one empty piece.
List<std::string> Split(std::string_view text, char separator);
List<std::string> Split(std::string_view text, std::string_view separator);
std::string JoinTexts(const List<std::string>& pieces, std::string_view separator);
std::string_view Trim(std::string_view text);
std::string ReplaceAll(std::string_view text, std::string_view find, std::string_view with);

// In every language of the game. One character gives one character: "ß" stays.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
bool IsLetterOrDigit(char32_t character);

// By bytes texts compare with == and <. These answer below, equal to or above 0.
int CompareIgnoringCase(std::string_view a, std::string_view b);
// As a person sorts: signs, digits, letters; accents and then case (lower first) only decide between equals.
int CompareLinguistic(std::string_view a, std::string_view b);
inline bool EqualIgnoringCase(std::string_view a, std::string_view b) { return CompareIgnoringCase(a, b) == 0; }
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
