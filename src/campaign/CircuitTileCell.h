#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

class ChapterData;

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

// What a tile shows of a chapter or of its whole book.
class CircuitTileCell {
public:
    bool Unlocked = false;
    bool Book = false; // stands for all chapters of the book
    StarProgress Progress;
    Ptr<ChapterData> Chapter;
    int TotalNewQuestStackCount = 0;
    std::string ChapterNameForUnlock;                   // the league that opens it
    Map<std::string, CircuitProgressInfo> ProgressInfo; // by difficulty
    std::string UniqueBookID;                           // of the server's book, if there is one
};
