#include "store/vip/reveal/RewardSummary_r25.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/commands/Steps.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/ScrollView.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/RewardEntry.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/reveal/RewardPicture.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;
using enum RewardFlow_r25;

static constexpr int kLeads = 2;
static constexpr int MAX_ITEM_DISPLAY_SCROLL_AREA = 2; // tiles that are seen without scrolling
static constexpr float TIME_TO_SCROLLER_PER_ITEM = 0.1f;

DESCRIBE(RewardSummaryLead) { FIELDS(item, shardFrame, poster, beltRuneParent, spark, picture, posterPicture, amount, nameLabel, nickname) }
DESCRIBE(RewardItemTile_r25) { FIELDS(show, item, shardFrame, beltRuneParent, itemImage, itemAmount, itemName, itemDescription) }
DESCRIBE(RewardSummary_r25)
{
    FIELD(leads).Size(kLeads);
    FIELDS(signUpRewardsLabel, modalRoot, modalRootTutorial, tileRoot, tileTemplate, scroller, showTween, showScrollerTween, tutorialShow)
    FIELDS(mainItemImage, mainItemAmount, mainItemName, rewardTitle, sfxSummary)
}

// ---- Its parts

void RewardSummaryLead::Populate(const Ptr<RewardEntry>& reward)
{
    RewardPicture{item, picture, amount, shardFrame, poster, posterPicture, nameLabel, nickname, beltRuneParent}.Show(reward);
}
void RewardSummaryLead::ShowSpark() { Switch(spark, item && item->IsActive()); }

void RewardItemTile_r25::Populate(const Ptr<RewardEntry>& reward)
{
    const Ref<SceneObject> noPoster;
    const Ref<Image> noPicture;
    const Ref<Text> noText;
    RewardPicture{item, itemImage, itemAmount, shardFrame, noPoster, noPicture, noText, noText, beltRuneParent, 0.9f}.Show(reward);
    Write(itemName, ZQXLocalization::Get(reward->GetItemName()));
    const std::string description = reward->ItemRewarded->GetItemDescription();
    Write(itemDescription, reward->itemID == "HealthPack" ? InventoryModalsScript::PopulateHealthPackDescription(description)
                                                          : ZQXLocalization::Get(description));
}

// ---- All of it

// Runes with a skill lead, then superstars.
static int PlaceOf(const Ptr<RewardEntry>& reward)
{
    const Ptr<RuneItem_R39> rune = reward->ItemRewarded->RuneData;
    if (rune && rune->Type == RuneType::Skill) return 0;
    return reward->IsSSPoster() ? 1 : 2;
}

void RewardSummary_r25::Populate(const RewardController_r25& controller)
{
    List<Ptr<RewardEntry>> rewards = controller.mainsReward;
    StableSort(rewards, [](const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b) { return PlaceOf(a) < PlaceOf(b); });
    rewards.AddAll(controller.bonusReward);
    Write(rewardTitle, ZQXLocalization::Get("!!STORE_PURCHASECELEBRATION_DEFAULT_HEADER"));
    for (int i = 0; i < kLeads; ++i) {
        Switch(leads[size_t(i)], i < rewards.Count());
        if (i < rewards.Count()) leads[size_t(i)]->Populate(rewards[size_t(i)]);
    }
    for (int i = kLeads; i < rewards.Count(); ++i) {
        const Ref<RewardItemTile_r25> tile = Instantiate(tileTemplate, tileRoot);
        tile->Populate(rewards[size_t(i)]);
        tile->GetTransform().SetLocalScale({0, 0, 1});
        rewardItemsTile.Add(tile);
    }
}

void RewardSummary_r25::PopulateSummaryForTutorial(const RewardController_r25& controller)
{
    const Ptr<RewardEntry>& reward = controller.mainsReward[0];
    Write(rewardTitle, ZQXLocalization::Get("!!FACTION_MISSION_CLAIMREWARD_SUMMARY"));
    VipUltil_R25::LoadImage(reward, mainItemImage);
    Write(mainItemAmount, "+" + Grouped(reward->Amount));
    Write(mainItemName, ZQXLocalization::Get(reward->GetItemName()));
}

Ptr<RewardRevealCommand_r25> RewardSummary_r25::Create(RewardController_r25& controller)
{
    const bool isTutorial = controller.rewardFlowType == ClaimVipPointTutorial_r25;
    controller.ShowButtons(/*skip=*/false, /*goOn=*/true);
    Switch(modalRootTutorial, isTutorial);
    Switch(modalRoot, !isTutorial);
    Switch(signUpRewardsLabel, controller.rewardFlowType == PurchaseSubscriptionFlow_r25);
    const auto reveal = New<RewardRevealCommand_r25>();
    if (isTutorial) {
        PopulateSummaryForTutorial(controller);
        reveal->Add(InOrder({Play(tutorialShow), Act([] { InputLock::ForceUnlock(); })}));
        return reveal;
    }

    Populate(controller);
    const auto spark = Bind(this, [](RewardSummary_r25& self) {
        for (const Ref<RewardSummaryLead>& lead : self.leads) lead->ShowSpark();
    });
    reveal->Add(InOrder({Play(showTween), Act(spark), Play(showScrollerTween)}));
    for (int i = 0; i < rewardItemsTile.Count(); ++i) {
        const auto scroll = Bind(this, [i](RewardSummary_r25& self) { self.MoveScroller(i); });
        reveal->Add(InOrder({Play(rewardItemsTile[size_t(i)]->show), Act(scroll)}));
    }
    reveal->Add(Act(Bind(this, &RewardSummary_r25::ResetPositionScroller)));
    return reveal;
}

// Follows the tiles as they come, then goes back to the first.
void RewardSummary_r25::MoveScroller(int tile)
{
    InputLock::ForceUnlock();
    const int hidden = rewardItemsTile.Count() - MAX_ITEM_DISPLAY_SCROLL_AREA;
    if (hidden <= 0 || tile < MAX_ITEM_DISPLAY_SCROLL_AREA - 1) return;
    const float shown = float(std::min(tile + 2 - MAX_ITEM_DISPLAY_SCROLL_AREA, hidden)) / float(hidden);
    Tween::Scroll(scroller, {0, 1 - shown}, 0.3f);
}

void RewardSummary_r25::ResetPositionScroller()
{
    InputLock::ForceUnlock();
    const int hidden = rewardItemsTile.Count() - MAX_ITEM_DISPLAY_SCROLL_AREA;
    if (hidden <= 0) return;
    PlaySound(sfxSummary);
    Tween::Finish(scroller);
    Tween::Scroll(scroller, {0, 1}, float(hidden) * TIME_TO_SCROLLER_PER_ITEM);
}
