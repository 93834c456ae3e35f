#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Names and values in the order in which they arrived. Names compare without regard to letter case; a missing one reads as "".
class Fields : public std::vector<std::pair<std::string, std::string>> {
public:
    using vector::operator[];
    std::string operator[](std::string_view name) const;
    bool Has(std::string_view name) const;
    static Fields FromUrlEncoded(std::string_view text);
};

// "//a//b/?c=d" is "a/b": the game joins its addresses with and without slashes.
std::string TidyPath(std::string_view target);

// An HTTP request as it has arrived.
struct Request {
    static Request Read(std::string method, std::string_view target, Fields headers, std::string body);

    std::string method, path, body;
    std::string entrance; // where it came in, for addresses that lead here again: "127.0.0.1:8790", and the player's key if there is one
    Fields query, headers;
    Fields form;                               // the body's fields, unless it is JSON
    std::vector<std::string> Segments() const; // of the path, each decoded
};

// What a "Range" header asks for of a file: "bytes=5-9", "bytes=5-" or "bytes=-5".
struct ByteRange {
    static std::optional<ByteRange> Read(std::string_view header, size_t size); // none when the file has no such bytes

    size_t first, last;
};
