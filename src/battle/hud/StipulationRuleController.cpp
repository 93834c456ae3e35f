/*
 * Finds out which special rules the active quest has, loads their rows by quest ID and the
 * player's difficulty, and turns them into icon paths and a status for each colour. LoadData has
 * to run before the two Show methods, which take their icons from what it stored. It refreshes
 * just the members of rules the quest has, so they mean something only while the matching HasRule
 * test holds.
 */
#include "battle/hud/StipulationRuleController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/AlternateGemWeightData.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemModSpawnData.h"
#include "battle/rules/SurvivalMatchData.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

static constexpr const char* kRandomModifierPicture = "VFX/Textures/VFX_UI_RandomModifier";

DESCRIBE(StipulationRuleController) {}

static Ptr<QuestData> ActiveQuest() { return PlayerInfoScript::State().CurrentActiveQuest; }

bool StipulationRuleController::HasRule(SpecialSubMatchType rule)
{
    return ActiveQuest() && ActiveQuest()->ListSubMatchType().Contains(rule);
}

void StipulationRuleController::LoadData()
{
    const Ptr<QuestData> quest = ActiveQuest();
    if (!quest) return;
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    if (IsSurvivalMatch()) SurvivalData = SurvivalMatchDataManager::GetDataWithDifficulty(quest->ID, difficulty);
    if (IsGemModSpawnMode()) {
        GemModData = GemModSpawnDataManager::GetDataWithDifficulty(quest->ID, difficulty);
        const std::string_view id = GemModData ? GemModData->GemModifierID() : "";
        const Ptr<GemModifierData> modifier = id.empty() || id == "RandomMod" ? nullptr : GemModifierDataManager::Instance().GetData(id);
        // A found modifier implies a non-empty id and therefore a row, so GemModData can be read
        // here. No row, an empty id, "RandomMod" and an id without modifier data end in the random
        // picture.
        GemModTexturePath = modifier ? modifier->GetTexturePath(0, GemModData->GemModStrength()) : kRandomModifierPicture;
    }
    if (!IsAlternateGemRateMode()) return;
    AlternateData = AlternateGemWeightDataManager::GetDataWithDifficulty(quest->ID, difficulty);
    // LoadData may run again for each popup; without clearing, entries would pile up and the index
    // would no longer match kGems.
    ListGemStatus.clear();
    for (List<GemType>* list : {&ListGemPlus, &ListGemMinor, &ListGemBanned}) list->clear();
    for (const GemType color : kGems) {
        const Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(color);
        GemStatus status = GemStatus::None;
        if (const int weight = AlternateData ? AlternateData->GetAlternatedWeightByGemType(color) : 0; AlternateData && gem) {
            // Zero is tested first, so it means banned whatever the default is. With a default of
            // 10, a weight of 15 gives Plus, 5 Minor, 0 Banned and 10 None. Without a row or gem
            // data the status stays None.
            status = weight == 0                   ? GemStatus::Banned
                     : weight > gem->DefaultWeight ? GemStatus::Plus
                     : weight < gem->DefaultWeight ? GemStatus::Minor
                                                   : GemStatus::None;
        }
        // None is stored too, so that entry i belongs to kGems[i].
        ListGemStatus.Add(status);
        if (status == GemStatus::Plus) ListGemPlus.Add(color);
        if (status == GemStatus::Minor) ListGemMinor.Add(color);
        if (status == GemStatus::Banned) ListGemBanned.Add(color);
    }
}

static void ShowIcon(const List<Ref<SceneObject>>& slots, size_t place, const std::string& path)
{
    // A layout may have fewer slots than there are icons; what has no slot is skipped.
    if (place >= slots.size() || !slots[place]) return;
    slots[place]->SetActive(true);
    const Ref<Image> image = slots[place]->ChildCount() > 0 ? slots[place]->GetChild(0).GetComponent<Image>() : nullptr;
    if (image) image->SetSprite(ZQXResourceManager::LoadResource<Sprite>(path));
}

void StipulationRuleController::ShowGemInfoDataInsidePopup(const List<Ref<SceneObject>>& slots, SpecialSubMatchType rule)
{
    if (rule == SpecialSubMatchType::GemModSpawn) ShowIcon(slots, 0, GemModTexturePath);
    if (rule != SpecialSubMatchType::AlternateGemRate) return;
    static constexpr const char* kIcons[] = {"", "UI/Gems/icon_plus", "UI/Gems/icon_minor", "UI/Gems/icon_banned"};
    // Slot 0 is the modifier's, so Red (index 0) goes to slot 1 and Purple (index 5) to slot 6.
    // kIcons is indexed by the number of the GemStatus, so both must keep the same order.
    for (size_t i = 0; i < ListGemStatus.size(); ++i)
        if (ListGemStatus[i] != GemStatus::None) ShowIcon(slots, i + 1, kIcons[int(ListGemStatus[i])]);
}

void StipulationRuleController::ShowGemInfoData(const List<Ref<SceneObject>>& slots, SpecialSubMatchType rule)
{
    const Ptr<QuestData> quest = ActiveQuest();
    const Ptr<Chapter_R46> chapter = PlayerInfoScript::Books().currentChapter;
    if (quest && quest->Chapter() && quest->Chapter()->IsTicketedEventR46() && chapter && chapter->ActiveScoring) {
        const auto progress = PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, PlayerInfoScript::Player().GameDifficulty);
        // Progress on this quest hides the icons, but just in a ticketed event with active
        // scoring; if a link in that chain is missing, they are shown.
        if (progress && PVEUtils_R46::GetQuestProgressById(progress, quest->ID)) return;
    }
    ShowGemInfoDataInsidePopup(slots, rule);
}
