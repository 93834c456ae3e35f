#include "factions/quests/GroupFactionQuestController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/GroupFactionQuestMilestoneController.h"
#include "factions/quests/SoloFactionQuestManager.h"
#include "net/RequestBuilder.h"
#include "ui/effects/IconFlight.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

using Panel = GroupFactionQuestController;
using Tile = GroupFactionQuestTile;

DESCRIBE(GroupFactionQuestTile)
{
    TEMPLATE("Prefabs/Factions/GroupQuest");
    FIELDS(icon, currencyIcon, progress, progressText, nameText, groupPointAmountText, inprogressGroup, completedGroup, claimedGroup)
    BUTTONS(OnClick)
}
DESCRIBE(GroupFactionQuestController)
{
    TEMPLATE("Prefabs/Factions/GroupQuests");
    FIELDS(
        bodyRoot, questTemplate, groupQuestDisable, groupQuestActive, milestoneController, countdown, toolTipParent, expandObj, expandText)
    FIELDS(badgeObj, objQoLIcon)
    BUTTONS(UpdateShowAllQuestState, OnClickTooltip, OnclickToolTipQoL)
    OPERATIONS(OnGroupFactionQuestEnd)
}

static GroupFactionQuestManager& Quests() { return *FactionManager_r47::Instance()->GroupFactionQuestManager; }

// ---- A quest

void Tile::Populate(const Ptr<GroupFactionQuest>& shown, const Ref<Panel>& panel)
{
    m_panel = panel;
    quest = shown;
    quest->OnProgressChange += Bind(this, &Tile::UpdateQuestUIWithAnim);
    PopulateUI();
    UpdateQuestUIWithAnim();
}
void Tile::OnDestroyed()
{
    if (quest) quest->OnProgressChange -= Bind(this, &Tile::UpdateQuestUIWithAnim);
}

// What has been finished since the player looked here last is first shown as it was then.
void Tile::PopulateUI()
{
    const bool isMoving = quest->HasProgressChange(), isOpen = !quest->isClaimed && (!quest->IsCompleted() || isMoving);
    GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(currencyIcon);
    Write(groupPointAmountText, ZQXLocalization::GetFormattedNumber(quest->groupPointReward));
    if (!quest->form->Icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(quest->form->Icon, icon);
    Write(nameText, quest->form->Desc());
    Switch(claimedGroup, quest->isClaimed);
    Switch(completedGroup, !quest->isClaimed && !isOpen);
    Switch(inprogressGroup, isOpen || quest->isClaimed);
    progress->SetLimits(0, float(std::max(quest->maxProgress, 1)));
    ShowProgress(float(quest->isClaimed ? quest->maxProgress : quest->lastProgress));
    if (quest->isClaimed) Write(progressText, ZQXLocalization::Get("!!R47_GROUP_QUEST_COMPLETED"));
}
void Tile::ShowProgress(float value)
{
    progress->SetValue(value);
    Write(progressText, Grouped(ToInt(value)) + "/" + Grouped(quest->maxProgress));
}

void Tile::UpdateQuestUIWithAnim()
{
    if (!quest || !GetObject().IsActive()) return;
    if (!quest->HasProgressChange()) return quest->isClaimed ? PopulateUI() : void();
    const int from = quest->lastProgress;
    Quests().UpdateGroupQuestLastProgess(*quest);
    if (quest->isClaimed) return PopulateUI();
    Stop();
    m_progressing = StartRoutine(Advance(from));
}
void Tile::Stop()
{
    m_progressing.Stop();
    m_filling.Stop();
}

Routine Tile::Advance(int from)
{
    constexpr float kBefore = 0.2f, kWay = 0.8f, kAfter = 0.3f;
    ShowProgress(float(from));
    co_await Seconds(kBefore);
    m_filling = Tween::Number(float(from), float(quest->progress), kWay, Bind(this, &Tile::ShowProgress));
    co_await m_filling;
    ShowProgress(float(quest->progress));
    if (!quest->IsClaimable()) co_return;
    co_await Seconds(kAfter);
    PopulateUI();
    Tween::Shake(completedGroup, {0, 6, 0}, 0.4f);
}

bool Tile::IsClaimable() const { return quest && quest->IsClaimable(); }

void Tile::OnClick()
{
    if (quest->IsClaimable()) return m_panel->Claim(quest);
    const int index = Quests().GetGroupQuestIndex(quest);
    if (index >= 0 && UIManager::Instance()->IsIdle())
        UIManager::Instance()->QueuePush("frontEnd_GroupFactionQuestContribution_r47", New<ScreenInfo>(ScreenInfo{{"QuestIndex", index}}));
}

// ---- All of them

void Panel::OnCreated()
{
    GroupFactionQuestManager::OnGroupQuestUpdated += Bind(this, &Panel::Populate);
    GroupFactionQuestManager::OnGroupQuestOrderChanged += Bind(this, &Panel::OnOrderChanged);
    countdown->timed += Bind(this, &Panel::OnGroupFactionQuestEnd);
}
void Panel::OnDestroyed()
{
    GroupFactionQuestManager::OnGroupQuestUpdated -= Bind(this, &Panel::Populate);
    GroupFactionQuestManager::OnGroupQuestOrderChanged -= Bind(this, &Panel::OnOrderChanged);
}

void Panel::Populate()
{
    const GroupFactionQuestManager& quests = Quests();
    Switch(groupQuestActive, quests.GroupQuestEnable);
    Switch(groupQuestDisable, !quests.GroupQuestEnable);
    const DateTime end = quests.GroupQuestEnable ? quests.GroupQuestEndTime : FactionManager_r47::Instance()->SoloFaction->ResetCountDown;
    countdown->SetEndTime(end);
    Switch(countdown, end > DateTime()); // not known before the quests have come
    Empty(bodyRoot);
    groupQuestLookup.clear();
    if (!quests.GroupQuestEnable) return;
    milestoneController->Populate();
    ShowTiles();
    qoLBenefitData = FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionQuestMoreReward);
    Switch(objQoLIcon, !qoLBenefitData.empty());
}

// Tiles stay with their quests, in the quests' order.
void Panel::ShowTiles()
{
    const List<Ptr<GroupFactionQuest>>& quests = Quests().availableQuests;
    for (int i = 0; i < quests.Count(); ++i) {
        const std::string& id = quests[size_t(i)]->form->ID;
        Ref<Tile> tile = groupQuestLookup.Get(id);
        if (i >= MAX_QUEST && !isShowingAllQuest) {
            if (tile) DestroySoon(&tile->GetObject());
            groupQuestLookup.Remove(id);
            continue;
        }
        if (!tile) {
            tile = Instantiate(questTemplate, bodyRoot)->GetComponent<Tile>();
            groupQuestLookup.Set(id, tile);
            tile->Populate(quests[size_t(i)], this);
        }
        tile->GetObject().SetAsLastSibling();
    }
    Switch(expandObj, quests.Count() > MAX_QUEST);
    Write(expandText, ZQXLocalization::Get(isShowingAllQuest ? "!!FACTION_QUEST_FEWER" : "!!FACTION_QUEST_MORE"));
    UpdateBadgeState();
}
void Panel::UpdateShowAllQuestState()
{
    isShowingAllQuest = !isShowingAllQuest;
    ShowTiles();
}

// While there is something left to claim, the tiles stay below the finger.
void Panel::OnOrderChanged(float delay)
{
    if (delay > 0)
        for (const auto& [id, tile] : groupQuestLookup)
            if (tile && tile->IsClaimable()) return;
    if (delay > 0 && GetObject().IsActive()) StartRoutine(OrderLater(delay));
    else if (Quests().GroupQuestEnable) ShowTiles();
}
Routine Panel::OrderLater(float delay)
{
    co_await Seconds(delay);
    if (Quests().GroupQuestEnable) ShowTiles();
}

// New quests are seen now.
void Panel::UpdateBadgeState()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    const bool isNew = badges->GetBadgeState(BadgeGroup::Faction, "GroupQuestReset");
    badges->SetBadgeState(BadgeGroup::Faction, "GroupQuestReset", false);
    Switch(badgeObj, badges->GetBadgeState(BadgeGroup::Faction, "GroupQuestRewardUnclaimed") || isNew);
    badges->DispatchFactionBadgeChangedEvent(int(FactionTarget::MissionTab));
}

void Panel::Claim(const Ptr<GroupFactionQuest>& quest)
{
    if (std::exchange(isClaiming, true)) return;
    quest->SendClaim(Bind(this, [quest](Panel& self, bool isGranted) { self.OnClaimed(quest, isGranted); }));
}
void Panel::OnClaimed(const Ptr<GroupFactionQuest>& quest, bool isGranted)
{
    constexpr float kFlight = 1;
    isClaiming = false;
    if (!isGranted) return;
    if (const Ref<Tile> tile = groupQuestLookup.Get(quest->form->ID)) FlyIcons(tile->GetIcon(), milestoneController);
    quest->OnProgressChange();
    Quests().ClaimQuestPoint(quest->groupPointReward, kFlight);
    Quests().UpdateQuestOrder(kFlight);
}

void Panel::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(toolTipParent, {}, ZQXLocalization::Get("!!R47_GROUP_FACTION_QUEST_REWARD_INFO"));
}
void Panel::OnclickToolTipQoL() { FBQOLManager_R55::ShowToolTipQoL(objQoLIcon, qoLBenefitData); }
void Panel::OnGroupFactionQuestEnd() { Multiplayer::GetFactionQuests()->Execute(); } // the answer fills the panel
