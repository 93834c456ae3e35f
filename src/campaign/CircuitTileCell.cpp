/*
 * Works out the talent range and the advertised rewards of a circuit tile, for a single chapter or
 * across its whole book. The result is computed at the first call of info() and kept with the
 * cell.
 */
#include "campaign/CircuitTileCell.h"

#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "items/RewardEntry.h"

static void Widen(TalentRange& range, int talent)
{
    range.min = std::min(range.min, talent);
    range.max = std::max(range.max, talent);
}

std::optional<TalentRange> CircuitTileInfo::GetRecommendedTalent(const ChapterData& chapter)
{
    constexpr int kHardest = 2;
    const auto talentOf = [](const Ptr<QuestData>& quest) { return quest->GetRecommendedTalentScore(false); };
    const List<Ptr<QuestData>> quests = chapter.QuestsWithDifficulty(0);
    if (quests.empty()) return std::nullopt;
    const int first = talentOf(quests[0]);
    TalentRange range{first, first};
    // The hardest difficulty with a usable talent sets the other end. With 100 for the first
    // normal quest and 900 for the last of difficulty 2, the range is 100 to 900, and difficulty 1
    // is not looked at.
    for (int difficulty = kHardest; difficulty > 0; --difficulty) {
        const List<Ptr<QuestData>> harder = chapter.QuestsWithDifficulty(difficulty);
        const int talent = harder.empty() ? 0 : talentOf(harder.back());
        if (talent == 0) continue;
        Widen(range, talent);
        return range;
    }
    if (quests.size() >= 2) Widen(range, talentOf(quests.back()));
    return range;
}

CircuitTileInfo::CircuitTileInfo(const ChapterData& chapter)
{
    const ChapterDataManager::Chapters book = ChapterDataManager::Instance().GetChapterListByBookID(chapter.BookID());
    if (!chapter.IsBook() || book.empty()) talent = GetRecommendedTalent(chapter);
    else
        for (const Ptr<ChapterData>& one : book) {
            const std::optional<TalentRange> range = GetRecommendedTalent(*one);
            if (!range) continue;
            // The first chapter with quests starts the range; starting from zeros would pull the
            // minimum down to 0.
            if (!talent) talent = range;
            Widen(*talent, range->min);
            Widen(*talent, range->max);
        }
    for (const std::string& id : chapter.BookFeatureItemIDs()) rewards.Add(New<RewardEntry>(id, 1));
}

const CircuitTileInfo* CircuitTileCell::info()
{
    if (!Chapter) return nullptr;
    // Computed once, so a Chapter assigned afterwards does not change it.
    if (!mInfo) mInfo.emplace(*Chapter);
    return &*mInfo;
}
