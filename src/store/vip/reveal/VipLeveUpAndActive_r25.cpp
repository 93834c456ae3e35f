#include "store/vip/reveal/VipLeveUpAndActive_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/commands/Steps.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands::Steps;

static constexpr int MAX_ITEM_DISPLAY_SCROLL_AREA = 4;
static constexpr float TIME_TO_SCROLLER_PER_ITEM = 0.1f;

DESCRIBE(VipPerkTile_r25) { FIELDS(show, itemImage, itemName, itemDescription) }
DESCRIBE(VipLeveUpAndActive_r25)
{
    FIELDS(leveUpAndActiveObject, inActiveToActiveObject, scrollerRoot, vipIsOverNote, oldVipLevelImage, newVipLevelImage,
        inActiveLevelImage, activeLevelImage, levelUpAndActiveBgImage, scroller, tileTemplate)
    FIELDS(levelUpAndActive_showTween, levelUpAndActive_showVipActiveTween, onlyLevelUp_show, active_showTween, active_showVipActiveTween,
        stingVipLevelUp, sfxVipActive, sfxSummary)
}

void VipPerkTile_r25::Populate(const PromotionFunctionData& function)
{
    VipUltil_R25::LoadImageFromODL(function.Icon, itemImage);
    Write(itemName, ZQXLocalization::Get(function.Title));
    Write(itemDescription, ZQXLocalization::Get(function.Description));
}

void VipLeveUpAndActive_r25::Populate(bool isLevelUp)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    Switch(leveUpAndActiveObject, isLevelUp);
    Switch(inActiveToActiveObject, !isLevelUp);
    Switch(vipIsOverNote, !player.isVIPActive()); // the level alone brings none of its perks
    if (isLevelUp) {
        VipUltil_R25::SetVipLevelBackground(levelUpAndActiveBgImage);
        VipUltil_R25::SetVipLevelNumber(oldVipLevelImage, player.lastVipLevel());
        Switch(oldVipLevelImage, player.lastVipLevel() > 0);
        VipUltil_R25::SetVipLevelNumber(newVipLevelImage, player.vipLevel());
    } else {
        VipUltil_R25::SetVipLevelNumber(inActiveLevelImage, player.lastVipLevel(), false);
        VipUltil_R25::SetVipLevelNumber(activeLevelImage, player.vipLevel(), true);
    }
    const Ptr<VIPLevelsData> level = player.currentVipLevel();
    if (!level) return;
    for (const PromotionFunctionData& function : level->PromotionFunction) {
        const Ref<VipPerkTile_r25> tile = Instantiate(tileTemplate, scrollerRoot);
        tile->Populate(function);
        tile->GetTransform().SetLocalScale({0, 0, 1});
        vipPerkTiles.Add(tile);
    }
}

Ptr<RewardRevealCommand_r25> VipLeveUpAndActive_r25::Create(RewardController_r25& controller)
{
    m_controller = &controller;
    const bool isLevelUp = controller.rewardFlowType == RewardFlow_r25::LevelUpAndPromotionPizePopupFlow_r25;
    const bool isActive = PlayerInfoScript::Player().isVIPActive();
    Populate(isLevelUp);

    const auto reveal = New<RewardRevealCommand_r25>();
    reveal->Add(Act([] { InputLock::ForceUnlock(); }));
    reveal->Add(Play(isLevelUp ? levelUpAndActive_showTween : active_showTween));
    if (isLevelUp) reveal->Add(Act(Bind(this, [](VipLeveUpAndActive_r25& self) { PlaySound(self.stingVipLevelUp); })));
    for (int i = 0; i < vipPerkTiles.Count(); ++i) {
        const auto scroll = Bind(this, [i](VipLeveUpAndActive_r25& self) { self.MoveScroller(i); });
        reveal->Add(InOrder({Play(vipPerkTiles[size_t(i)]->show), Act(scroll)}));
    }
    if (!isLevelUp) {
        reveal->Add(Play(active_showVipActiveTween));
        reveal->Add(Act(Bind(this, &VipLeveUpAndActive_r25::EndPerks)));
        return reveal;
    }
    reveal->Add(Play(isActive ? levelUpAndActive_showVipActiveTween : onlyLevelUp_show));
    reveal->Add(Act(Bind(this, &VipLeveUpAndActive_r25::EndPerks)));
    reveal->Add(Act(Bind(this, [isActive](VipLeveUpAndActive_r25& self) { self.StopFlow(isActive); })));
    return reveal;
}

void VipLeveUpAndActive_r25::MoveScroller(int tile)
{
    const int hidden = vipPerkTiles.Count() - MAX_ITEM_DISPLAY_SCROLL_AREA;
    if (hidden <= 0 || tile < MAX_ITEM_DISPLAY_SCROLL_AREA - 1) return;
    const float shown = float(std::min(tile + 2 - MAX_ITEM_DISPLAY_SCROLL_AREA, hidden)) / float(hidden);
    Tween::Scroll(scroller, {0, 1 - shown}, 0.3f);
}

void VipLeveUpAndActive_r25::EndPerks()
{
    m_controller->ShowButtons(/*skip=*/false, /*goOn=*/true);
    InputLock::ForceUnlock();
    const int hidden = vipPerkTiles.Count() - MAX_ITEM_DISPLAY_SCROLL_AREA;
    if (hidden <= 0) return;
    PlaySound(sfxSummary);
    Tween::Finish(scroller);
    Tween::Scroll(scroller, {0, 1}, float(hidden) * TIME_TO_SCROLLER_PER_ITEM);
}

// The prizes wait for the player.
void VipLeveUpAndActive_r25::StopFlow(bool isActive)
{
    if (isActive) PlaySound(sfxVipActive);
    m_controller->StopFlow();
}
