#pragma once
#include <optional>
#include <string>
#include <string_view>

// An absolute address. Scheme and host are in lower case; the path is decoded and keeps its case.
//     larkspur://DAT.Action.Store/Pack%2001?x=1   ->   scheme "larkspur", host "dat.action.store", path "/Pack 01", query "x=1"
struct Uri {
    std::string scheme, host, path, query, fragment;
    int port = -1;    // -1 when the address names none
    std::string text; // the whole address as it was given

    // None for relative addresses and those with a control character, a blank or a bad port.
    static std::optional<Uri> Parse(std::string_view text);
};

// Everything but letters, digits and "-._~" as %XX: safe as one segment of a path and as a value of a query.
std::string EscapeUri(std::string_view text);
// A broken escape stays as it is.
std::string UnescapeUri(std::string_view text);
