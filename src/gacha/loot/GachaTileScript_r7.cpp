#include "gacha/loot/GachaTileScript_r7.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/GachaStarRangeController.h"
#include "gacha/loot/GachaTileData.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/BadgeScript_R51.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaTileScript_r7)
{
    FIELDS(gachaArt, gachaName, gachaDesc, expirationTimeGroup, expirationTime)
    OPTIONAL_FIELDS(stackCountGroup, stackProgressBarGlow, stackCount, stackIcon, bgProgressBar, stackProgressBar)
    OPTIONAL_FIELDS(originalProgressBarSprite, yellowProgressBarSprite, badgeIconR51Script, secondaryStickerGroup, secondarySticker)
    OPTIONAL_FIELDS(StarRange, MacGaffinInfoText, MacGaffinInfoShow, MacGaffinInfoHide, mCSSRBEController)
    OPTIONAL_FIELDS(featuredFaces, notYetOpen)
    BUTTONS(OnClick, OnClickMacGuffinOpen, OnClickMacGuffinClose)
}

// ---- Filling it

void GachaTileScript_r7::Populate(
    const Ptr<GachaTileData>& row, const Ref<RectTransform>& visibleArea, const Ref<GachaMainController_r7>& list)
{
    if (row) data = row;
    gachaMain = list;
    scrollTransform = visibleArea;
    if (!data || !data->eventStatus) return;
    const GachaEventStatus& status = *data->eventStatus;
    const GachaEventData& event = *status.Event;

    m_art.Show(gachaArt, event.GachaArt);
    Write(gachaName, event.HideTitle ? "" : ZQXLocalization::Get(event.Name));
    Write(gachaDesc, ZQXLocalization::Get(event.Description));
    Switch(notYetOpen, !status.Active);
    Switch(expirationTimeGroup, status.LimitedTimeGacha && !event.HideTimer);
    UpdateTimer();
    ShowFeatured();
    if (badgeIconR51Script) badgeIconR51Script->Deactive();
    if (status.IsShowBadge()) {
        if (badgeIconR51Script) badgeIconR51Script->ShowNewLootVFXText();
        Switch(stackCountGroup, false);
        Switch(secondaryStickerGroup, false);
    } else {
        ShowStack();
        Switch(secondaryStickerGroup, !event.SecondarySticker.empty());
        if (!event.SecondarySticker.empty()) Write(secondarySticker, ZQXLocalization::Get(event.SecondarySticker));
    }
    if (StarRange) {
        StarRange->Populate(data->eventStatus);
        Switch(StarRange, StarRange->isStarActive);
    }
    ShowInfoText();
    if (mCSSRBEController) mCSSRBEController->Populate(data->CSSRBEEvents, /*isTappable=*/false);
}

void GachaTileScript_r7::ShowFeatured()
{
    m_faces.resize(featuredFaces.size());
    GachaEventData& event = *data->eventStatus->Event;
    for (int i = 0; i < featuredFaces.Count(); ++i) {
        const Ptr<GachaFeaturedItem> featured = event.GetFeaturedItem(i);
        const Ptr<WrestlerData> superstar = featured ? featured->item->GetRecruit() : nullptr;
        Switch(featuredFaces[size_t(i)], bool(superstar));
        if (superstar) m_faces[size_t(i)].Show(featuredFaces[size_t(i)], New<WrestlerItem>(superstar, 0)->PortraitTextureBig());
    }
}

// How much the player has of what a pull takes, when one is not enough for it.
void GachaTileScript_r7::ShowStack()
{
    const GachaEventData& event = *data->eventStatus->Event;
    const int64_t owned = event.Currency ? PlayerInfoScript::Resources().GetCurrencyAmount(event.Currency->ID) : 0;
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    const std::string key = BadgingSystemManager_R48::GetGachaKey(event.ID, GachaBadgeType::GachaSufficentToken);
    if (badgeIconR51Script && badges && badges->GetBadgeStateForGacha(key))
        badgeIconR51Script->ShowStackCountText(event.Currency ? Grouped(owned) : "");

    Switch(stackCountGroup, event.Cost >= 2);
    if (event.Cost < 2) return;
    if (event.Currency) m_stackIcon.Show(stackIcon, event.Currency->IconTexture);
    Write(stackCount, Grouped(owned) + "/" + Grouped(event.Cost));
    const float filled = float(owned) / float(event.Cost);
    if (stackProgressBar) stackProgressBar->SetFillAmount(filled);
    Switch(stackProgressBarGlow, filled >= 1);
    if (bgProgressBar) bgProgressBar->SetSprite(filled >= 1 ? yellowProgressBarSprite : originalProgressBarSprite);
}

void GachaTileScript_r7::ShowInfoText()
{
    if (std::exchange(macGuffinShowing, false)) MacGaffinInfoHide->ForceEndDisableTargetObj(); // the tile may have become another's
    const GachaEventData& event = *data->eventStatus->Event;
    std::string text = ZQXLocalization::Get("!!EVENT_MACGAFFIN_DETAIL");
    if (event.Currency) text = ReplaceAll(text, "<currency>", event.Currency->CurrencyName());
    Write(MacGaffinInfoText, ReplaceAll(ReplaceAll(text, "<amount>", Grouped(event.Cost)), "<spincount>", "1"));
}

std::string GachaTileScript_r7::GetGachaID() const { return data ? std::string(data->EventID()) : ""; }

// ---- Each second, and when it comes into view

void GachaTileScript_r7::UpdateTimer()
{
    if (!expirationTimeGroup->IsActive()) return;
    const int left = GachaEventDataManager::GetEventGachaTimeLeft(data->eventStatus);
    Write(expirationTime, PlayerInfoScript::BuildTimerString(std::max(left, 0)));
}

void GachaTileScript_r7::OnFrame()
{
    constexpr float COUNTER_INTERVAL = 1;
    if (!data || !data->eventStatus) return;
    timeCounter += Clock::GameDelta();
    if (timeCounter > COUNTER_INTERVAL || !std::exchange(inited, true)) {
        timeCounter = 0;
        const GachaEventStatus& status = *data->eventStatus;
        if (gachaMain && status.Active != GachaEventDataManager::IsEventActive(status.Event))
            return gachaMain->MenuShowFunc(); // it has begun, or ended
        UpdateTimer();
    }
    NoteSeen();
}

void GachaTileScript_r7::NoteSeen()
{
    const std::string_view id = data->EventID();
    if (!gachaMain || !scrollTransform || gachaMain->IsGachaViewed(id)) return;
    const RectTransform::Corners area = scrollTransform->GetWorldCorners();
    const Vector3 place = GetTransform().GetPosition();
    if (place.x < area.bottomLeft.x || place.x > area.topRight.x || place.y < area.bottomLeft.y || place.y > area.topRight.y) return;
    gachaMain->AddGachaAsViewed(id);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(id, GachaBadgeType::GachaNew), false);
}

void GachaTileScript_r7::OnDestroyed()
{
    m_art.Stop();
    m_stackIcon.Stop();
    for (ChangingPicture& face : m_faces) face.Stop();
}

// ---- Taps

void GachaTileScript_r7::OnClick()
{
    if (!data) return;
    data->OnClick();
    const Ref<ScrollerTileCellView> cell = GetComponent<ScrollerTileCellView>();
    const Ref<GachaSequenceController> room = cell ? GachaSequenceController::Instance() : nullptr;
    if (!room) return;
    room->selectedGachaCellIdentifier = data->GetPrefabName(); // the box that opens is that of the tile
    room->SetCardBoxTexture();
}

void GachaTileScript_r7::OnClickMacGuffinOpen()
{
    if (!std::exchange(macGuffinShowing, true)) PlayTween(MacGaffinInfoShow);
}

void GachaTileScript_r7::OnClickMacGuffinClose()
{
    const auto plays = [](const Ref<UITweenController>& tween) { return tween && tween->AnyTweenPlaying(); };
    if (!macGuffinShowing || plays(MacGaffinInfoShow) || plays(MacGaffinInfoHide)) return;
    const auto closed = [](GachaTileScript_r7& self) { self.macGuffinShowing = false; };
    PlayTween(MacGaffinInfoHide, Bind(this, closed));
}
