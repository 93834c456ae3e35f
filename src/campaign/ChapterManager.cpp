#include "campaign/ChapterManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ChapterManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

std::string ChapterManager::GetChapterMapTemplateID(const std::string& chapterId, int difficulty)
{
    NOT_BUILT();
    return {};
}
Ptr<MapNodeTemplateData> ChapterManager::GetChapterMapTemplateData(const std::string& chapterId, int difficulty)
{
    NOT_BUILT();
    return {};
}
