#include "gacha/loot/SBGGachaTileScript_r29.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/EventSystem.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "gacha/boxes/SBGDataResponse.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/GachaTileData.h"
#include "items/CurrencyData.h"
#include "ui/BadgeScript_R51.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGGachaTileScript_r29)
{
    FIELDS(mSBGName, mDescLbl, mTimeLeftLbl, mJoinNowLbl, mSBGTexture, badgeIconR51Script, mStackCountGroup, mStackCount, mStackIcon,
        mMacGaffinInfo, mMacGaffinInfoText, mMacGaffinInfoShow, mMacGaffinInfoHide, lockedStateContainer, lockShakingAnim)
    BUTTONS(OnClick, OnClickLockedTile, OnClickMacGuffinOpen, OnClickMacGuffinClose)
}

const SBGDataResponse& SBGGachaTileScript_r29::Box() const { return *mSBGData->sbgDataRes; }

void SBGGachaTileScript_r29::Populate(
    const Ptr<SBGGachaTileData>& row, const Ref<RectTransform>& visibleArea, const Ref<GachaMainController_r7>& list)
{
    mSBGData = row;
    scrollRect = visibleArea;
    gachaMain = list;
    mIsEventExpire = inited = false; // the tile is used again
    if (const Ptr<SBGEventData> event = SBGEventDataManager::Instance().GetData(Box().ID)) {
        Write(mSBGName, ZQXLocalization::Get(event->DisplayName));
        Write(mDescLbl, ZQXLocalization::Get(event->Description));
        if (mSBGTexture && !event->LootTexture.empty())
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(event->LootTexture, mSBGTexture);
        Switch(lockedStateContainer, event->IsLocked);
    }
    Write(mJoinNowLbl, ZQXLocalization::Get(Box().isNew() ? "!!R32_SBG_RARITY_RANGE_SUBSTITUTE" : "!!R35_SBG_TILE_TEXT_AFTER_JOINED"));
    PopulateBadge();
    if (std::exchange(mMacGuffinShowing, false)) mMacGaffinInfoHide->ForceEndDisableTargetObj();
    ShowCurrency();
    if (mTimeLeftLbl) Switch(mTimeLeftLbl->GetObject().GetParent(), Box().IsActive());
}

void SBGGachaTileScript_r29::PopulateBadge()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges || !mSBGData) return badgeIconR51Script->Deactive();
    const auto key = [this](GachaBadgeType type) { return BadgingSystemManager_R48::GetGachaKey(Box().ID, type); };
    const bool isShown = badges->GetBadgeState(BadgeGroup::Gacha, key(GachaBadgeType::SBGNew)) ||
                         badges->GetBadgeStateForGacha(key(GachaBadgeType::SBGLevelUp)) ||
                         badges->GetBadgeStateForGacha(key(GachaBadgeType::SBGSufficentToken));
    if (isShown) badgeIconR51Script->ShowNewLootVFXText();
    else badgeIconR51Script->Deactive();
}

std::string SBGGachaTileScript_r29::GetSBGGachaID() const { return mSBGData ? Box().ID : ""; }

int64_t SBGGachaTileScript_r29::GetLTCCurrencyAmount(std::string_view currencyID) const
{
    return PlayerInfoScript::Resources().GetCurrencyAmount(currencyID);
}

void SBGGachaTileScript_r29::ShowCurrency()
{
    const Ptr<SBGEventData> event = SBGEventDataManager::Instance().GetData(Box().ID);
    const Ptr<CurrencyData> currency = event ? event->LTCCurrency() : nullptr;
    const bool isShown = currency && !Box().isNew() && event->PullOption != PullOptionType::HC_Only && Box().claimSBGLevelUpReward == 0;
    Switch(mStackCountGroup, isShown);
    if (!isShown) return;
    Write(mStackCount, Grouped(GetLTCCurrencyAmount(event->LTCCurrencyID)));
    currency->LoadTextureToImage(mStackIcon);
    Write(mMacGaffinInfoText, ZQXLocalization::Fill("!!R32_SBG_TOOLTIP_LOOT", currency->CurrencyName()));
}

// ---- Time

void SBGGachaTileScript_r29::OnFrame()
{
    timeCounter += float(Clock::GameDelta());
    if (timeCounter <= COUNTER_INTERVAL && inited) return;
    timeCounter = 0;
    inited = true;
    ShowTime();
}

void SBGGachaTileScript_r29::ShowTime()
{
    if (mIsEventExpire || !mSBGData) return;
    if (!Box().IsActive()) {
        mIsEventExpire = true;
        Write(mTimeLeftLbl, ZQXLocalization::Get("!!ENDED"));
        if (gachaMain) gachaMain->SetSBGGachaTileExpire(mSBGData);
        return;
    }
    Write(mTimeLeftLbl, FactionR23Util::BuildSeasonDaysString(FactionR23Util::GetTimeLeft(Box().StartTimestamp, Box().EndTimestamp)));
    if (!gachaMain || gachaMain->IsGachaViewed(Box().ID) || !IsInView()) return;
    gachaMain->AddGachaAsViewed(Box().ID);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    for (const GachaBadgeType type : {GachaBadgeType::SBGNew, GachaBadgeType::SBGLevelUp})
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(Box().ID, type), false);
}

bool SBGGachaTileScript_r29::IsInView() const { return scrollRect && scrollRect->ContainsScreenPoint(ToScreenPoint(GetObject())); }

// ---- Taps

void SBGGachaTileScript_r29::OnClick()
{
    if (!mSBGData) return;
    if (!Box().IsActive()) return ToastController::ShowInformationalToast("This Event Is Expire!!!");
    const bool wasNew = Box().isNew();
    mSBGData->OnClick();
    if (!wasNew) return;
    Write(mJoinNowLbl, ZQXLocalization::Get("!!R35_SBG_TILE_TEXT_AFTER_JOINED"));
    Box().SaveLastVisit();
}

void SBGGachaTileScript_r29::OnClickLockedTile()
{
    lockShakingAnim->Play();
    Tell("!!R37_LOCKED_SBG_POPUP_TITLE", "!!R37_LOCKED_SBG_POPUP_CONTENT");
}

void SBGGachaTileScript_r29::OnClickMacGuffinOpen()
{
    if (std::exchange(mMacGuffinShowing, true)) return;
    Switch(mMacGaffinInfo, true);
    mMacGaffinInfoShow->Play();
}

void SBGGachaTileScript_r29::OnClickMacGuffinClose()
{
    if (!mMacGuffinShowing || mMacGaffinInfoShow->AnyTweenPlaying() || mMacGaffinInfoHide->AnyTweenPlaying()) return;
    mMacGaffinInfoHide->PlayWithCallback(Bind(this, [](SBGGachaTileScript_r29& self) { self.mMacGuffinShowing = false; }));
}
