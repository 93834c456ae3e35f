#pragma once
#include "data/DataManager.h"

// The global chat of one language.
class ChatChannelData {
public:
    void Populate(const Record& record);

    std::string ID;                 // the middle of its channels' names
    std::string LanguageCode;       // empty in the row for all other languages
    int SubChannelCount = 0;        // the players are spread over so many channels
    std::string NativeNameOverride; // a text key
};

class ChatChannelDataManager : public DataManager<ChatChannelData> {
    TABLE_MANAGER(ChatChannelDataManager)
public:
    Ptr<ChatChannelData> GetDataByLanguageCode(std::string_view code) const; // in any letter case; may be none
};
