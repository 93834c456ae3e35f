#pragma once
#include "core/Singleton.h"

class MapNodeTemplateData;

// The layouts of the campaign's maps, by chapter and difficulty.
class ChapterManager : public Singleton<ChapterManager> {
    COMPONENT(ChapterManager, Singleton<ChapterManager>)
public:
    std::string GetChapterMapTemplateID(const std::string& chapterId, int difficulty);
    Ptr<MapNodeTemplateData> GetChapterMapTemplateData(const std::string& chapterId, int difficulty);

    bool initDone = true; // the layouts are built
};
