#pragma once
#include "data/DataManager.h"

struct ChaptersFlatBufferDataRaw;

ENUM(QuestLineEnum, Tutorial, Main, Special, Event, Recurrent, Daily, FightCard, PremiumRecurrent, PvP, FF, Invasion, Count)

// A chapter of the campaign or of an event; its quests stand on a map.
class ChapterData : public FlatRow<ChaptersFlatBufferDataRaw> {
public:
    std::string_view Name() const;
    std::string_view BookID() const;   // may be empty
    std::string_view BookName() const; // a text key
    std::string_view BookTexture() const;
    std::string_view QABDesc() const;
    QuestLineEnum QuestLine() const; // throws for a name that no quest line has
};

class ChapterDataManager : public DataManager<ChapterData> {
    BINARY_TABLE_MANAGER(ChapterDataManager)
};
