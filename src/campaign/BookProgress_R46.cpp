#include "campaign/BookProgress_R46.h"

#include "battle/rules/BattleScoreData.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/BookFields.h"
#include "campaign/ChapterData.h"
#include "engine/core/Guard.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"

using namespace BookFields;

// ---- Quests

void QuestProgress_R46::UpdateProgress(const Value& record)
{
    Score = TFUtils::LoadInt(record, "Score", 0);
    Passed = TFUtils::LoadInt(record, "Passed", 0);
    if (Passed == 1) ProgressionStatus = MapProgression::Completed;
    hpPercentage = ListAt<float>(record, "remainHP");
    if (hpPercentage.empty()) hpPercentage = {1, 1};
    StartedMatch = TFUtils::LoadBool(record, "Started", false);
}

void QuestProgress_R46::UpdateBestScore(const Value& record)
{
    if (!record.IsMap()) return;
    Best = TFUtils::LoadInt(record, "Best", 0);
    Stars = TFUtils::LoadInt(record, "Stars", 0);
    if (!record.Contains("CSSClaimed")) return;
    ClaimedCSSDict = MapAt(record, "CSSClaimed");
    NOT_BUILT(); // the quest's tours of contest superstars learn of these claims
}

// ---- Chapters

void ChapterProgress_R46::ParseData(const Value& record)
{
    ChapterId = TFUtils::LoadString(record, "ChapterId", "");
    LevelEntry = TFUtils::LoadInt(record, "LevelEntry", -1);
    FreeEntry = TFUtils::LoadInt(record, "FreeEntry", -1);
    Joined = TFUtils::LoadBool(record, "Joined", false);
    Best = TFUtils::LoadInt(record, "Best", 0);
    isLegitUnlock = TFUtils::LoadBool(record, "IsLegitUnlock", false);
    for (const Value& filled : RecordsAt(record, "Enforcers")) {
        if (!filled.IsMap()) continue;
        for (const auto& [id, group] : filled.Map())
            if (const auto slot = New<EnforcerSlot>(id, group.To<std::string>(), -1); slot->Form) EnforcerSlots.Add(slot);
    }
    for (const std::string& id : ListAt<std::string>(record, "Open")) MakeQuest(id).ProgressionStatus = MapProgression::Unlocked;
    for (const auto& [id, quest] : MapAt(record, "CurrentProgress")) MakeQuest(id).UpdateProgress(quest);
    for (const auto& [id, quest] : MapAt(record, "Quests")) MakeQuest(id).UpdateBestScore(quest);
}

QuestProgress_R46& ChapterProgress_R46::MakeQuest(const std::string& id)
{
    Ptr<QuestProgress_R46>& quest = Quests.Make(id);
    if (!quest) quest = New<QuestProgress_R46>();
    quest->QuestId = id;
    return *quest;
}

int ChapterProgress_R46::GetCurrentStar() const
{
    int stars = 0;
    for (const auto& [id, quest] : Quests) stars += quest->Stars;
    return stars;
}

const List<Ptr<EnforcerSlot>>& ChapterProgress_R46::GetEnforcerSlots(const List<Ptr<EnforcerSlot>>& ofChapter)
{
    for (size_t i = 0; i < std::min(EnforcerSlots.size(), ofChapter.size()); ++i)
        EnforcerSlots[i]->SetEnforcerData(ofChapter[i]->Form, ofChapter[i]->TalentRequire());
    return EnforcerSlots;
}

ValueList ChapterProgress_R46::RewardBoostProperties() const
{
    ValueList properties;
    for (const Ptr<EnforcerSlot>& slot : EnforcerSlots)
        if (slot->FinalBoost() > 0 && slot->FinalBoostType() != 0)
            properties.Add(
                ValueMap{{"boost", slot->FinalBoost()}, {"is_base_boost", int(slot->isBaseBoostActive())}, {"slot_id", slot->Form->ID}});
    return properties;
}

float ChapterProgress_R46::RewardBoost() const
{
    float boost = 0;
    for (const Ptr<EnforcerSlot>& slot : EnforcerSlots)
        if (slot->FinalBoost() > 0 && slot->FinalBoostType() != 0) boost += slot->FinalBoost();
    return boost;
}

Map<std::string, BoostByEnforcer> ChapterProgress_R46::ScoreBoostByEnforcers() const
{
    Map<std::string, BoostByEnforcer> boosts;
    for (const Ptr<EnforcerSlot>& slot : EnforcerSlots) {
        if (slot->FinalBoost() <= 0 || slot->FinalBoostType() != 0) continue;
        for (const Ptr<BattleScoreData>& rule : slot->Form->GetBattleScores()) {
            BoostByEnforcer& sum = boosts.Make(rule->ID);
            sum.boost += slot->FinalBoost();
            if (slot->equippedWrestler) sum.wrestlers.Add(slot->equippedWrestler);
        }
    }
    return boosts;
}

// ---- Books

void BookProgress_R46::ParseData(const Value& record)
{
    static constexpr std::string_view kChapters[] = {"Chapters", "Chapters_1", "Chapters_2"};
    ID = record.Contains("ID") ? record["ID"].To<std::string>() : "";
    if (const List<std::string> fields = Split(ID, ','); fields.size() == 4) BookID = fields[2];
    for (size_t difficulty = 0; difficulty < m_chapters.size(); ++difficulty) {
        for (const auto& [id, entry] : MapAt(record, kChapters[difficulty])) {
            auto chapter = New<ChapterProgress_R46>();
            if (!Guarded(ID, [&] { chapter->ParseData(entry); })) continue;
            chapter->ChapterId = id;
            m_chapters[difficulty].Set(id, chapter);
        }
    }
}

bool BookProgress_R46::IsChapterUnlocked(int difficulty, std::string_view chapterId) const
{
    if (difficulty != 1 && difficulty != 2) return difficulty == 0;
    const Ptr<ChapterProgress_R46> chapter = GetChapterByType(difficulty).Get(chapterId);
    return ChapterData::IsOpenedByVip(difficulty) || (chapter && chapter->isLegitUnlock);
}

void NewPVEProgress_R46::ParseData(const Value& list)
{
    for (const Value& record : list.List()) {
        Guarded("the progress in a book", [&] {
            auto book = New<BookProgress_R46>();
            book->ParseData(record);
            Books.Add(book->ID, book);
        });
    }
}
