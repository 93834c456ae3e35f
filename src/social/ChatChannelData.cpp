#include "social/ChatChannelData.h"

#include "engine/core/Text.h"

BATCH_TABLE(47, ChatChannelDataManager, "db_ChatChannels.json", TableFormat::OldJson)
COLUMNS(ChatChannelData)
{
    COLUMN("ID", ID)
    COLUMN("LanguageCode", LanguageCode)
    COLUMN("SubChannelCount", SubChannelCount, 9)
    COLUMN("NativeNameOverride", NativeNameOverride)
}

Ptr<ChatChannelData> ChatChannelDataManager::GetDataByLanguageCode(std::string_view code) const
{
    const Ptr<ChatChannelData> own = Find([&](const ChatChannelData& row) { return EqualIgnoringCase(row.LanguageCode, code); });
    return own ? own : Find([](const ChatChannelData& row) { return row.LanguageCode.empty(); });
}
