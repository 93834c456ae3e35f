#include "factions/quests/SoloFactionQuestController_r47.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/SoloFactionQuestManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "ui/effects/IconFlight.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

using Panel = SoloFactionQuestController_r47;

DESCRIBE(SoloFactionTile_R47)
{
    TEMPLATE("Prefabs/Factions/SoloQuest");
    FIELDS(starSoloQuest, txtSoloQuest, txtClaimRewardSoloQuest, progress, progressText, claimableReward, btnCompleted, btnGo)
    BUTTONS(OnclickClaimebleReward, OnclickButtonGo)
}
DESCRIBE(SoloFactionQuestController_r47)
{
    TEMPLATE("Prefabs/Factions/SoloQuests");
    FIELDS(progressBar, factionCurrencyIcon, starIcon, objSoloQuest, listObjSoloQuest, soloFactiondailyProgressText)
    FIELDS(txtFactionSoloQuestReward, objCloseSoloQuest, objCompletedSoloQuest, objCollapse, timerCountDown, btnClaimRewardDailyQuest)
    FIELDS(objClaimedRewardDailyQuest, badgeSoloQuest)
    BUTTONS(OnclickClaimRewardDailyQuest, OnclickDetails, OnclickCollapse)
}

static void ShowRewards(const List<Ptr<RewardEntry>>& rewards, Callback<> closed)
{
    UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42",
        New<ScreenInfo>(
            ScreenInfo{{"key_PopupTitle", std::string("!!R42_POPUP_REWARD_TITLE")}, {"key_ButtonLabel", std::string("!!BUTTON_OK")},
                {"key_ListRewardEntry", rewards}, {"call_back_close_popup", std::move(closed)}}));
}

// ---- A quest

static std::string WordsOf(const SoloFactionQuest& quest)
{
    const SoloFactionQuestType type = quest.form->Type;
    if (!quest.IsCompleted())
        return type == SoloFactionQuestType::ClaimFinalDailyBag ? quest.form->Desc()
                                                                : Format(quest.form->Desc(), quest.maxProgress - quest.progress);
    switch (type) {
    case SoloFactionQuestType::ClaimFinalDailyBag: return ZQXLocalization::Get("!!R47_COMPLETE_SOLO_CLAIM_DAILY_BAG_DESC");
    case SoloFactionQuestType::SpendFactionCurrency: return ZQXLocalization::Get("!!R47_COMPLETE_SOLO_SPEND_FC_DESC");
    default: return ZQXLocalization::Get("!!R47_COMPLETE_SOLO_EARN_FC_DESC");
    }
}

void SoloFactionTile_R47::Populate(const Ptr<::SoloFactionQuest>& quest)
{
    SoloFactionQuest = quest;
    SoloFactionQuestManager::LoadCurrencyToImage(starSoloQuest);
    Write(txtSoloQuest, WordsOf(*quest));
    Write(txtClaimRewardSoloQuest, "+" + Grouped(quest->form->FCRewardValue));
    const int progressed = std::clamp(quest->progress, 0, std::max(quest->maxProgress, 0));
    progress->SetLimits(0, float(std::max(quest->maxProgress, 1)));
    progress->SetValue(float(progressed));
    Write(progressText, Grouped(progressed) + "/" + Grouped(quest->maxProgress));
    Switch(claimableReward, quest->IsClaimable());
    Switch(btnCompleted, quest->isClaimed);
    Switch(btnGo, !quest->isClaimed && !quest->IsCompleted());
}

void SoloFactionTile_R47::OnclickClaimebleReward() { controller_R47->Claim(SoloFactionQuest); }

void SoloFactionTile_R47::OnclickButtonGo()
{
    switch (SoloFactionQuest->form->Type) {
    case SoloFactionQuestType::SpendFactionCurrency: return homeController_R47->OnClickShop();
    case SoloFactionQuestType::ClaimFinalDailyBag: // it is the last present above today's missions
        return DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.leaguehub/0");
    default: return homeController_R47->OnClickExpeditionNavigator();
    }
}

// ---- All of them

Ptr<SoloFactionQuestManager> Panel::Quests() const { return FactionManager_r47::Instance()->SoloFaction; }

void Panel::Populate()
{
    const Ptr<SoloFactionQuestManager> quests = Quests();
    timerCountDown->SetEndTime(quests->ResetCountDown);
    Switch(timerCountDown, quests->ResetCountDown > DateTime()); // not known before the quests have come
    Switch(objCloseSoloQuest, !quests->QuestEnable);
    Empty(listObjSoloQuest);
    if (quests->QuestEnable)
        for (const Ptr<SoloFactionQuest>& quest : quests->availableQuests) {
            const Ref<SoloFactionTile_R47> tile = Instantiate(objSoloQuest, listObjSoloQuest)->GetComponent<SoloFactionTile_R47>();
            tile->controller_R47 = this;
            tile->homeController_R47 = homeController_R47;
            tile->Populate(quest);
        }
    const bool isAllDone = quests->QuestEnable && quests->SoloQuestFinishClaimed;
    Switch(listObjSoloQuest, quests->QuestEnable && !isAllDone);
    Switch(objCompletedSoloQuest, isAllDone);
    Switch(objCollapse, false);

    constexpr float kWhole = SoloFactionQuestManager::kQuestsForGrandReward;
    progressBar->SetFillAmount(float(quests->CountClaimed()) / kWhole);
    Write(soloFactiondailyProgressText, Grouped(quests->CountClaimed()) + "/" + Grouped(int(kWhole)));
    SoloFactionQuestManager::LoadCurrencyToImage(starIcon);
    Write(txtFactionSoloQuestReward, "x" + MiscParams::Instance().FactionSoloQuestRewardAmount);
    if (const Ptr<CurrencyData> currency = SoloFactionQuestManager::SoloFactionCurrency())
        currency->LoadTextureToImage(factionCurrencyIcon);
    UpdateClaimAll();
}

void Panel::Unfold(bool isUnfolded)
{
    Switch(listObjSoloQuest, isUnfolded);
    Switch(objCollapse, isUnfolded);
    Switch(objCompletedSoloQuest, !isUnfolded);
}

void Panel::UpdateClaimAll()
{
    const Ptr<SoloFactionQuestManager> quests = Quests();
    const bool canClaim = quests->QuestEnable && !quests->SoloQuestFinishClaimed && !isActiveDailyClaimSoloquest &&
                          quests->CountClaimed() == SoloFactionQuestManager::kQuestsForGrandReward;
    Switch(btnClaimRewardDailyQuest, canClaim);
    Switch(objClaimedRewardDailyQuest, quests->SoloQuestFinishClaimed);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        const bool hasClaimable = std::ranges::any_of(quests->availableQuests, [](const auto& quest) { return quest->IsClaimable(); });
        badges->SetBadgeState(BadgeGroup::Faction, "SoloQuestRewardUnclaimed", hasClaimable);
        badges->SetBadgeState(BadgeGroup::Faction, "SoloQuestGrandRewardUnclaimed", canClaim);
    }
    UpdateBadge();
}

// New quests are seen now.
void Panel::UpdateBadge()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    bool hasNews = false;
    for (const char* news : {"SoloQuestReset", "SoloQuestRewardUnclaimed", "SoloQuestGrandRewardUnclaimed"})
        hasNews |= badges->GetBadgeState(BadgeGroup::Faction, news);
    Switch(badgeSoloQuest, hasNews);
    badges->SetBadgeState(BadgeGroup::Faction, "SoloQuestReset", false);
    badges->DispatchFactionBadgeChangedEvent(int(FactionTarget::MissionTab));
}

// ---- Claiming a quest: its rewards, then a star flies to the others

void Panel::Claim(const Ptr<SoloFactionQuest>& quest)
{
    if (!quest->IsClaimable() || std::exchange(isActiveDailyClaimSoloquest, true)) return;
    const Ptr<TFServerOp> request = Multiplayer::ClaimSoloQuestReward(
        quest->id, Bind(this, [quest](Panel& self, bool isGranted, const Value&) { self.OnClaimed(quest, isGranted); }));
    request->AlsoIfLost()->Execute();
}

void Panel::OnClaimed(const Ptr<SoloFactionQuest>& quest, bool isGranted)
{
    isActiveDailyClaimSoloquest = false; // however he closes what comes now, the next one can be claimed
    if (!isGranted) return PopulateAgain();
    UpdateClaimAll();
    ShowRewards({New<RewardEntry>("R47_FactionCurrency", quest->form->FCRewardValue),
                    New<RewardEntry>(SoloFactionQuestManager::SOLO_FACTION_QUEST_START_CURRENCY_ID, 1)},
        Bind(this, [id = quest->id](Panel& self) { self.CallBackClaimSoloQuest(id); }));
}

// Unless the player has left the page, or his faction, before the answer came.
void Panel::PopulateAgain()
{
    if (Ref(this)) Populate();
}

void Panel::CallBackClaimSoloQuest(const std::string& questId)
{
    constexpr float kStarIsThere = 1.2f;
    if (!Ref(this)) return;
    homeController_R47->DelayUpdateFactionCreditVFX = kStarIsThere;
    if (GetObject().IsActive()) StartRoutine(ShowStar(questId));
}

Routine Panel::ShowStar(std::string questId)
{
    constexpr float kFlight = 1.1f, kGlow = 0.4f;
    for (const Ref<SoloFactionTile_R47>& tile : listObjSoloQuest->GetComponentsBelow<SoloFactionTile_R47>())
        if (tile->GetQuest()->id == questId) FlyIcons(tile->starSoloQuest, starIcon);
    co_await Seconds(kFlight);
    Tween::Scale(starIcon, {1.5f, 1.5f, 1}, kGlow / 2);
    Tween::Scale(starIcon, {1, 1, 1}, kGlow / 2).After(kGlow / 2);
    PlaySound("Sounds/Star");
    co_await Seconds(kGlow);
}

void Panel::OnCreated()
{
    timerCountDown->timed += [] { Multiplayer::GetFactionQuests()->Execute(); }; // a new day: the answer fills the panel
}
void Panel::OnEnabled() { Follow(this, GroupFactionQuestManager::OnGroupQuestUpdated, &Panel::Populate); } // they come together
void Panel::OnDisabled() { isActiveDailyClaimSoloquest = false; }

// ---- The grand reward

void Panel::OnclickClaimRewardDailyQuest()
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimSoloQuestAllReward(Bind(this, &Panel::OnAllClaimed))->AlsoIfLost());
}
void Panel::OnAllClaimed(bool isGranted, const Value&)
{
    if (!isGranted) return;
    Quests()->SoloQuestFinishClaimed = true;
    const MiscParams& rules = MiscParams::Instance();
    ShowRewards({New<RewardEntry>(rules.FactionSoloQuestRewardId, ParseNumber<int>(rules.FactionSoloQuestRewardAmount))},
        Bind(this, &Panel::PopulateAgain));
}
