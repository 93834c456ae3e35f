/*
 * Chooses a map for each chapter and difficulty and hands it out on request. OnFrame waits until
 * the start-up scene is ready, then Initiate draws once from the choices in the chapter table and
 * stores the ids in m_maps. The getters look an id up there and fetch its template, so before the
 * draw they find nothing.
 */
#include "campaign/ChapterManager.h"

#include "app/startup/SpindleStartUpScene.h"
#include "campaign/ChapterData.h"
#include "campaign/MapNodeTemplateData.h"
#include "data/GameConstants.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

DESCRIBE(ChapterManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// "Docks;3|Roofs;1" gives the docks three times out of four.
static std::string Draw(const std::string& choices)
{
    // A text without a bar is no lottery and is returned unchanged.
    if (choices.find('|') == choices.npos) return choices;
    std::string chosen;
    double total = 0;
    for (const std::string& choice : Split(choices, '|')) {
        const List<std::string> pieces = Split(choice, ';');
        int weight = 0;
        // A choice without a whole weight of at least 1 is skipped; if none is left, the result is
        // empty.
        if (pieces.size() < 2 || !TryParseNumber(pieces[1], weight) || weight < 1) continue;
        total += weight; // each takes over with its share of the weights so far, which is fair in the end
        // In the example the docks take the lead at 3 of 3, then the roofs replace them with a
        // chance of 1 in 4.
        if (Random::Double() * total < weight) chosen = Trim(pieces[0]);
    }
    return chosen;
}

void ChapterManager::OnFrame()
{
    if (initDone || GameConstants::isReloadingGame || !SpindleStartUpScene::IsReady()) return;
    Initiate();
    // The flag goes up last, since ChapterDataManager reads it as the sign that all maps are
    // drawn.
    initDone = true;
}

void ChapterManager::Initiate()
{
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetDatabase()) {
        const List<std::string> choices = chapter->MapNodeTemplateIDs();
        for (size_t difficulty = 0; difficulty < std::min(choices.size(), m_maps.size()); ++difficulty)
            m_maps[difficulty].Set(chapter->ID, Draw(choices[difficulty]));
    }
}

Ptr<MapNodeTemplateData> ChapterManager::GetChapterMapTemplateData(std::string_view chapterId, int difficulty) const
{
    if (difficulty < 0 || difficulty >= int(m_maps.size())) return nullptr;
    const std::string* id = m_maps[size_t(difficulty)].Find(chapterId);
    // An empty id means that the chapter has no map at this difficulty.
    return id && !id->empty() ? MapNodeTemplateDataManager::Instance().GetData(*id) : nullptr;
}

std::string ChapterManager::GetChapterMapTemplateID(std::string_view chapterId, int difficulty) const
{
    const Ptr<MapNodeTemplateData> map = GetChapterMapTemplateData(chapterId, difficulty);
    return map ? std::string(map->ID) : "";
}

std::string ChapterManager::GetSkyline(const ChapterData& chapter)
{
    // The view comes from the map of difficulty 0, whichever difficulty is being played.
    const Ptr<MapNodeTemplateData> map = Instance() ? Instance()->GetChapterMapTemplateData(chapter.ID, 0) : nullptr;
    if (!map) return {};
    const std::string theme = map->BGTheme.empty()           ? "Generic"
                              : map->BGTheme == "Marlow_Tut" ? "Marlow" // the tutorial has the same view
                                                             : map->BGTheme;
    return "UI/Skylines/Skyline_" + theme;
}
