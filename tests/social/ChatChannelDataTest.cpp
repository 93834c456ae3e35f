#include "social/ChatChannelData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(ChatChannelTable, ALanguageWithoutARowGetsTheCommonChat)
{
    TestRun run;
    ChatChannelDataManager& chats = ChatChannelDataManager::Instance();
    {
        const TableRows rows(
            "ChatChannelDataManager", R"([{"ID": "world"}, {"ID": "english", "LanguageCode": "en", "SubChannelCount": 3}])");
        EXPECT_EQ(chats.GetDataByLanguageCode("EN")->SubChannelCount, 3);
        EXPECT_EQ(chats.GetDataByLanguageCode("fi")->SubChannelCount, 9);
    }
    EXPECT_FALSE(chats.GetDataByLanguageCode("EN"));
}
