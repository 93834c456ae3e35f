#pragma once
#include "core/Singleton.h"
#include "engine/core/Map.h"

#include <array>

class ChapterData;
class MapNodeTemplateData;

// Which map a chapter is played on. Where the table offers several, one is drawn at each start of the game.
class ChapterManager : public Singleton<ChapterManager> {
    COMPONENT(ChapterManager, Singleton<ChapterManager>)
public:
    void Initiate();
    std::string GetChapterMapTemplateID(std::string_view chapterId, int difficulty) const; // empty without a map
    Ptr<MapNodeTemplateData> GetChapterMapTemplateData(std::string_view chapterId, int difficulty) const;
    static std::string GetSkyline(const ChapterData& chapter); // path of the picture of its town; empty without a map

    void OnFrame() override;

    bool initDone = false; // the maps are chosen

private:
    std::array<Map<std::string, std::string>, 3> m_maps; // by difficulty and chapter
};
