/*
 * Turns the server's record of a player's chapter into quest results and filled enforcer slots,
 * then sums what those slots add. ParseData builds both. GetEnforcerSlots must run before the
 * boost sums, since it copies the chapter's own boosts into the slots. The sums split by
 * FinalBoostType: 0 raises the score of single rules, anything else raises the rewards.
 */
#include "campaign/ChapterProgress_R46.h"

#include "battle/rules/BattleScoreData.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/BookFields.h"

using namespace BookFields;

// ---- Quests

void QuestProgress_R46::UpdateProgress(const Value& record)
{
    Score = TFUtils::LoadInt(record, "Score", 0);
    Passed = TFUtils::LoadInt(record, "Passed", 0);
    // Any other value leaves the status as it was, so a quest that is merely open stays Unlocked.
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
    // A reply without this key keeps the claims already known.
    if (record.Contains("CSSClaimed")) ClaimedCSSDict = MapAt(record, "CSSClaimed");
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
        for (const auto& [id, group] : filled.Map()) {
            const auto slot = New<EnforcerSlot>(id, group.To<std::string>(), EnforcerSlot::kTalentOfRow);
            // The difficulty is copied here, so `difficult` has to be set before ParseData is
            // called.
            slot->Diff = difficult;
            if (slot->Form) EnforcerSlots.Add(slot);
        }
    }
    // Open quests come first: UpdateProgress may then raise one to Completed, which this line
    // would set back to Unlocked if it ran later.
    for (const std::string& id : ListAt<std::string>(record, "Open")) MakeQuest(id).ProgressionStatus = MapProgression::Unlocked;
    for (const auto& [id, quest] : MapAt(record, "CurrentProgress")) MakeQuest(id).UpdateProgress(quest);
    for (const auto& [id, quest] : MapAt(record, "Quests")) MakeQuest(id).UpdateBestScore(quest);
}

QuestProgress_R46& ChapterProgress_R46::MakeQuest(const std::string& id)
{
    Ptr<QuestProgress_R46>& quest = Quests.Make(id);
    // One quest may stand in several of the three lists. They share this one object, each filling
    // its own fields.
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
    // Slots are paired by position. Those beyond the shorter list keep the data they have.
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
    // Boosts of 0.1 and 0.25 with type 1 give 0.35; a third of 0.5 with type 0 is left out.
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
            // A slot counts in full for each rule of its enforcer. With 0.2 for rules A and B, and
            // another slot's 0.1 for A, the result is A 0.3 and B 0.2.
            BoostByEnforcer& sum = boosts.Make(rule->ID);
            sum.boost += slot->FinalBoost();
            if (slot->equippedWrestler) sum.wrestlers.Add(slot->equippedWrestler);
        }
    }
    return boosts;
}
