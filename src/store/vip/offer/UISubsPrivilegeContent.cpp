#include "store/vip/offer/UISubsPrivilegeContent.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagModalScript.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(UISubsPrivilegeContent)
{
    FIELD(mAutoClearTickets).Size(3);
    FIELDS(mIcon, mTitleLbl, mDescLbl, mToolTipPos, mTapForMoreInfo)
    BUTTONS(OnClickPrivilegeIcon)
}

void UISubsPrivilegeContent::FillList(
    const Ref<SceneObject>& container, const Ref<UISubsPrivilegeContent>& prefab, const SubscriptionGroupData& group)
{
    Empty(container);
    for (const Ptr<SubscriptionScheduledRewardData>& reward : group.ScheduleRewardDatas())
        if (reward->IsVisible) Instantiate(prefab, container)->Populate(reward);
    for (const Ptr<SubscriptionPrivilegeData>& privilege : group.PrivilegeDatas())
        if (privilege->IsVisible) Instantiate(prefab, container)->Populate(privilege);
}

void UISubsPrivilegeContent::Populate(const Ptr<SubscriptionPrivilegeData>& privilege)
{
    mData = privilege;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(privilege->IconTexture, mIcon);
    Write(mTitleLbl, ZQXLocalization::Get(privilege->Name));
    const bool isTickets = privilege->Type == SubsPrivilegeType::clear_ticket_bonus_number;
    Switch(mDescLbl, !isTickets);
    Write(mDescLbl, isTickets ? "" : privilege->GetDescription());
    const std::array<int, 3> tickets = isTickets ? privilege->AutoClearTickets() : std::array<int, 3>();
    for (size_t i = 0; i < tickets.size(); ++i) {
        Write(mAutoClearTickets[i], Grouped(tickets[i]));
        mAutoClearTickets[i]->GetObject().GetParent()->SetActive(tickets[i] > 0);
    }
}

void UISubsPrivilegeContent::Populate(const Ptr<SubscriptionScheduledRewardData>& reward)
{
    mSubsScheduleRWData = reward;
    Switch(mTapForMoreInfo, true);
    Write(mTitleLbl, ZQXLocalization::Get(reward->Name));
    Write(mDescLbl, ZQXLocalization::Get(reward->Description));
    for (const Ref<Text>& tickets : mAutoClearTickets) tickets->GetObject().GetParent()->SetActive(false);
    if (const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(reward->RewardCurrency()))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(bag->BagTextureStore, mIcon);
}

void UISubsPrivilegeContent::ShowBag() const
{
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(mSubsScheduleRWData->RewardCurrency());
    if (!row) return;
    const Ptr<GrabBagInfo> bag = GrabBagInfo::OfUnclaimed(New<GrabBag>(row, /*paidWithToken*/ true));
    UIManager::Instance()->QueuePush("frontEnd_grabBag",
        New<ScreenInfo>(ScreenInfo{{GrabBagModalScript::infoGrabBag, bag}, {GrabBagModalScript::infoGrabBagMode, GrabBagMode::InfoView}}),
        /*showOnTop=*/true);
}

static constexpr struct {
    SubsPrivilegeType type;
    const char* text;
} kExplanations[] = {
    {SubsPrivilegeType::pve_access, "!!R32_SUBS_TOOLTIP_DESC_1"},
    {SubsPrivilegeType::jqvs_access, "!!R32_SUBS_TOOLTIP_DESC_2"},
    {SubsPrivilegeType::fc_access, "!!R32_SUBS_TOOLTIP_DESC_3"},
    {SubsPrivilegeType::healthpack_boost_percent, "!!R32_SUBS_TOOLTIP_DESC_4"},
    {SubsPrivilegeType::lootbox_bonus_number, "!!R32_SUBS_TOOLTIP_DESC_5"},
    {SubsPrivilegeType::clear_ticket_bonus_number, "!!R32_SUBS_TOOLTIP_DESC_6"},
    {SubsPrivilegeType::vip_point_bonus_percent, "!!R32_SUBS_TOOLTIP_DESC_7"},
    {SubsPrivilegeType::laurels_club_access, "!!R382_SUBS_TOOLTIP_DESC"},
    {SubsPrivilegeType::premium_manager_reward, "!!R42_PREMIUM_MANAGER_REWARD"},
    {SubsPrivilegeType::gold_league_loot_coin, "!!R42_GOLD_LEAGUE_LOOT_COIN"},
};

void UISubsPrivilegeContent::OnClickPrivilegeIcon()
{
    if (mSubsScheduleRWData) return ShowBag();
    for (const auto& row : kExplanations)
        if (mData && row.type == mData->Type && UIToolTipController::HasInstance())
            UIToolTipController::Instance()->Show(mToolTipPos,
                {.tailDirection = UIToolTipController::TailDirection::Down, .fixedWidth = 380}, ZQXLocalization::Get(row.text));
}
