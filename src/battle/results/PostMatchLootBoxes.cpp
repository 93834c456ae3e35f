#include "battle/results/PostMatchLootBoxes.h"

#include "app/profile/GameStateData.h"
#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEProgressBar_UIBattle_R44.h"
#include "items/RewardEntry.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchLootBoxes::LootBox) { FIELDS(openTween, stuckTween, label, rewardSpawnPoints) }
DESCRIBE(PostMatchLootBoxes)
{
    FIELD(LootBoxes).Size(3);
    FIELDS(lootBoxesShowTween, lootBoxesHideTween, lootBoxesTitle)
    OPTIONAL_FIELDS(healthRegained, healthRegenShowTween, healthRegenHideTween, healthRegainedDuration, pauseAfterIntro,
        pauseBetweenLootBoxOpen, pauseBeforeOutro, mRBEProgressController)
}

static const GameStateData& State() { return PlayerInfoScript::State(); }

List<int> PostMatchLootBoxes::GetThresholds()
{
    if (!State().IsPVP) return RewardManager::GetListOfRequiredGemCount();
    const auto& thresholds = VersusConfigDataManager_R36::Instance().LootBoxThresholds;
    return List<int>(thresholds.begin(), thresholds.end());
}

Ptr<PostMatchRevealCommand> PostMatchLootBoxes::Create(PostMatchController_r16& panel)
{
    m_panel = &panel;
    const auto reveal = New<PostMatchRevealCommand>();
    if (!TutorialController::IsFTUEComplete() || (mRBEProgressController && mRBEProgressController->IsDisplayed())) return reveal;
    reveal->Add(Act(Bind(this, &PostMatchLootBoxes::Populate)));
    reveal->Add(Together({Play(panel.flashUpTween()), Play(lootBoxesShowTween)}));
    reveal->Add(Wait(pauseAfterIntro), true);
    for (int i = 0; i < LootBoxes.Count(); ++i) {
        const LootBox& box = LootBoxes[size_t(i)];
        const Step open = InOrder({Play(box.openTween), Wait(pauseBetweenLootBoxOpen)});
        const Step stuck = When([i] { return RewardManager::GetLootCount() == i; }, Play(box.stuckTween));
        reveal->Add(New<Commands::ConditionalCommand>([i] { return i < RewardManager::GetLootCount(); }, open, stuck), true);
    }
    if (State().IsPVP || State().IsFactionFeud) {
        reveal->Add(Play(healthRegenShowTween));
        reveal->Add(Walk(Bind(this, &PostMatchLootBoxes::AnimateHealth), Bind(this, &PostMatchLootBoxes::PopulateHealth)));
        reveal->Add(Wait(pauseBeforeOutro), true);
        reveal->Add(Together({Play(healthRegenHideTween), Play(panel.flashDownTween()), Play(lootBoxesHideTween)}), true);
    } else {
        reveal->Add(Wait(pauseBeforeOutro));
        reveal->Add(Together({Play(panel.flashDownTween()), Play(lootBoxesHideTween)}), true);
    }
    return reveal;
}

void PostMatchLootBoxes::Populate()
{
    const bool givesHealth = State().IsPVP || State().IsFactionFeud;
    Write(lootBoxesTitle, ZQXLocalization::Get(givesHealth ? "!!PM_HEALTH_BONUS" : "!!PM_LOOT_BOXES"));
    Write(healthRegained, "");
    FillBoxes(State().IsInvasion ? State().InvasionLootBoxRewardEntries : RewardManager::mQuestRewards.ItemLooted);
}

// A box that is not full shows how far its own step has come.
void PostMatchLootBoxes::FillBoxes(const List<Ptr<RewardEntry>>& loot)
{
    const List<int> thresholds = GetThresholds();
    const int gems = RewardManager::GetDestroyedLootGemCount();
    if (m_panel) m_panel->versusLootBoxHealthBonus = 0;
    for (size_t i = 0; i < std::min(thresholds.size(), LootBoxes.size()); ++i) {
        const LootBox& box = LootBoxes[i];
        const int before = i > 0 ? thresholds[i - 1] : 0;
        Empty(box.rewardSpawnPoints);
        if (gems < thresholds[i]) {
            Write(box.label, Format("{0} / {1}", std::max(gems - before, 0), thresholds[i] - before));
            continue;
        }
        Write(box.label, ZQXLocalization::Get("!!PM_EARNED"));
        if (i >= loot.size() || !loot[i]) continue;
        if (State().IsPVP && m_panel) m_panel->versusLootBoxHealthBonus += loot[i]->Amount;
        UITemplates::CreateInstance<PrizeButtonTileScript>(box.rewardSpawnPoints, "frontEnd_prize_button_tile", /*createNewInstance=*/true)
            ->Populate(loot[i], {.isSpacey = true, .showsShadow = true});
    }
}

int PostMatchLootBoxes::HealthRegained() const
{
    if (!m_panel) return 0;
    return std::max(0, State().IsPVP ? m_panel->versusLootBoxHealthBonus : m_panel->factionFeudPlayerHPDelta);
}

Routine PostMatchLootBoxes::AnimateHealth()
{
    const int regained = HealthRegained();
    const std::string format = State().IsPVP ? "+{0} %" : "+{0}";
    for (double shown = 0; shown < regained; co_await NextFrame()) {
        shown = std::min(shown + Clock::GameDelta() * regained / std::max(healthRegainedDuration, 0.01f), double(regained));
        Write(healthRegained, Format(format, ToInt(shown)));
    }
    if (regained > 0) co_return;
    PopulateHealth();
    co_await Seconds(healthRegainedDuration);
}

void PostMatchLootBoxes::PopulateHealth()
{
    Write(healthRegained, Format("+{0}{1}", HealthRegained(), State().IsPVP ? PercentSign() : ""));
}
