#include "store/vip/SubVipHealthPackController_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "store/StoreEvents.h"
#include "store/vip/MemberOfferPopup.h"
#include "store/vip/PlayerSubscriptions.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"

DESCRIBE(SubVipHealthPackController_r25::LevelButton) { FIELDS(button, image, text, value) }
DESCRIBE(SubVipHealthPackController_r25)
{
    FIELDS(CurrentVip, NextVip)
    OPTIONAL_FIELDS(ActiveSprite, DeactiveSprite, HealthPacksByLevelContainer, PromotionBarContainer, NormalVipState, MaxVipState)
    BUTTONS(OpenCurrentVipInfoPopup, OpenNextVipInfoPopup, OpenSubscriptionOfferPopup)
}

void SubVipHealthPackController_r25::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::didFinishSubVipAnimation, &SubVipHealthPackController_r25::OnPresented);
}
void SubVipHealthPackController_r25::OnPresented() { StartRoutine(CloseWhenOnTop(GetComponentAbove<UIScreen>())); }

void SubVipHealthPackController_r25::PopulateUI()
{
    Switch(HealthPacksByLevelContainer, true);
    Switch(PromotionBarContainer, true);
    const LKPlayerData& player = PlayerInfoScript::Player();
    const bool isAtTop = player.currentVipLevelData().mIsAtMaxVipLevel && player.isVIPActive();
    Switch(MaxVipState, isAtTop);
    Switch(NormalVipState, !isAtTop);
    activeVipLevelsData = VIPLevelsDataManager::Instance().GetActiveLevelWithHealthBoost(
        2, player.vipLevel(), player.isVIPActive(), PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber());
    if (!activeVipLevelsData.empty()) SetVIPButtonData(CurrentVip, activeVipLevelsData[0]);
    if (activeVipLevelsData.Count() < 2) return;
    Switch(CurrentVip.button, !isAtTop || !activeVipLevelsData[1].IsMaxLevel);
    SetVIPButtonData(NextVip, activeVipLevelsData[1]);
}

static void Paint(const Ref<Text>& label, Color color, Color outline)
{
    if (!label) return;
    label->SetColor(color);
    if (const Ref<Outline> edge = label->GetComponent<Outline>()) edge->SetEffectColor(outline);
}

void SubVipHealthPackController_r25::SetVIPButtonData(const LevelButton& button, const ActiveVIPLevelsData& level) const
{
    constexpr Color activeTitleColor = Color::FromBytes(255, 255, 255), activeDescColor = Color::FromBytes(255, 238, 123),
                    activeOutlineTitleColor = Color::FromBytes(73, 0, 115), activeOutlineDescColor = Color::FromBytes(163, 0, 49),
                    deactiveTitleColor = Color::FromBytes(175, 175, 180), deactiveDescColor = Color::FromBytes(255, 255, 255),
                    deactiveOutlineColor = Color::FromBytes(0, 0, 0);
    button.button->SetInteractable(!level.IsActive);
    if (const Ptr<Sprite>& look = level.IsActive ? ActiveSprite : DeactiveSprite) button.image->SetSprite(look);
    Paint(button.text, level.IsActive ? activeTitleColor : deactiveTitleColor,
        level.IsActive ? activeOutlineTitleColor : deactiveOutlineColor);
    Paint(
        button.value, level.IsActive ? activeDescColor : deactiveDescColor, level.IsActive ? activeOutlineDescColor : deactiveOutlineColor);
    Write(button.text, ZQXLocalization::Fill("!!VIP_LEVELS_GENERIC_NAME", level.VipLevelData->ID));
    Write(button.value, Format("+{0}{1}", level.VipLevelData->HealthBoost, PercentSign()));
}

static void AskForLevel(int level)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_vip_required_info_popup", New<ScreenInfo>(ScreenInfo{{"vipLevel", level}}), /*showOnTop=*/true);
}
void SubVipHealthPackController_r25::OpenCurrentVipInfoPopup()
{
    if (!PlayerInfoScript::Player().isVIPActive()) AskForLevel(PlayerInfoScript::Player().vipLevel());
}
void SubVipHealthPackController_r25::OpenNextVipInfoPopup()
{
    if (activeVipLevelsData.Count() > 1) AskForLevel(activeVipLevelsData[1].VipLevelData->Level());
}
void SubVipHealthPackController_r25::OpenSubscriptionOfferPopup()
{
    UIManager::Instance()->QueuePush("frontEnd_vip_subscription_offer_detail", New<ScreenInfo>());
}
