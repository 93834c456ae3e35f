#pragma once
#include <string>
#include <string_view>

// Digests are raw bytes: write Hex(Md5(text)) for the usual text.
std::string Md5(std::string_view bytes);
std::string Md5OfFile(const std::string& path); // read in pieces; of as much as can be read
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HmacSha256(std::string_view key, std::string_view bytes);

std::string Hex(std::string_view bytes); // lower case
std::string ToBase64(std::string_view bytes);
std::string ToBase64Url(std::string_view bytes); // "-" and "_", without "=" at the end
std::string ToBase32(std::string_view bytes);

// Blanks are skipped; anything else that does not belong there throws FormatError.
std::string FromHex(std::string_view text);
std::string FromBase64(std::string_view text); // also without "=" at the end
std::string FromBase64Url(std::string_view text);
std::string FromBase32(std::string_view text);
