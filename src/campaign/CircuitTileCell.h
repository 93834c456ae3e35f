#pragma once
#include "engine/core/Map.h"
#include "ui/lists/ScrollerController.h"

#include <optional>

class ChapterData;
class RewardEntry;

struct StarProgress {
    int TotalStars = 0, CurrentStars = 0;
};

// The stars of a tile at one difficulty.
struct CircuitProgressInfo {
    bool Unlocked = false;
    Map<std::string, StarProgress> Progress; // by chapter
    int BookTotalStars = 0, BookCurrentStars = 0;
    int NewQuestStackCount = 0; // never played
    Ptr<ChapterData> Chapter;   // to open
};

// The least and the most talent that the quests of a chapter want.
struct TalentRange {
    int min = 0, max = 0;
};

// What a tile shows besides progress.
struct CircuitTileInfo {
    explicit CircuitTileInfo(const ChapterData& chapter);
    static std::optional<TalentRange> GetRecommendedTalent(const ChapterData& chapter); // none without quests

    std::optional<TalentRange> talent; // of the whole book
    List<Ptr<RewardEntry>> rewards;    // that are advertised
};

// What a tile shows of a chapter or of its whole book.
class CircuitTileCell : public ScrollerDataBase {
public:
    const CircuitTileInfo* info(); // none without a chapter

    bool Unlocked = false;
    bool Complete = false; // at every difficulty
    bool Book = false;     // stands for all chapters of the book
    StarProgress Progress;
    Ptr<ChapterData> Chapter;
    int TotalNewQuestStackCount = 0;
    std::string ChapterNameForUnlock;                   // the league that opens it
    Map<std::string, CircuitProgressInfo> ProgressInfo; // by difficulty
    std::string UniqueBookID;                           // of the server's book, if there is one

private:
    std::optional<CircuitTileInfo> mInfo;
};
