#pragma once
#include <cstdint>
#include <string>

// A message in the chat.
struct ChatEntryInfo {
    std::string UDID, UserName; // of the sender
    std::string Message;
    int64_t TimestampSubmissionMS = 0;
    std::string TargetAlliance; // the name of the faction that a line of the system speaks of
};
