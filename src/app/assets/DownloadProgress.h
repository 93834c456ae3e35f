#pragma once
#include <algorithm>
#include <cstdint>
#include <string>

// How much of a download has arrived, in bytes.
struct DownloadProgress {
    static int64_t ConvertToMB(int64_t bytes) { return bytes / (1024 * 1024); } // rounded down
    static std::string ToMB(int64_t bytes) { return std::to_string(ConvertToMB(bytes)); }

    std::string Text() const
    {
        // Less than a megabyte counts as one: "0/0MB" would read as if nothing were coming.
        if (total > 0 && ConvertToMB(total) == 0) return done < total ? "0/1MB" : "1/1MB";
        return ToMB(std::min(done, total)) + "/" + ToMB(total) + "MB";
    }
    float Fraction() const { return total > 0 ? float(double(std::min(done, total)) / double(total)) : 0; }

    int64_t done = 0, total = 0;
};
