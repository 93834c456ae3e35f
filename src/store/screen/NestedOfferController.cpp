#include "store/screen/NestedOfferController.h"

#include "analytics/PaymentFunnel.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Sort.h"
#include "engine/ui/Layout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowCombo.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

static constexpr float kWay = 0.35f; // s

DESCRIBE(NestedOfferController)
{
    TEMPLATE("Prefabs/frontEnd_store_v2_nested_offer");
    FIELDS(title, description, mOffersScrollerController)
    OPTIONAL_FIELDS(layoutParent, tileRoom, fxSingle2, fxSingle3, fxBanner, soundOpen, soundClose)
}

Routine NestedOfferController::PushRoutine(Ptr<ScreenInfo> info)
{
    activeOfferInfo = info->Get<Ptr<ActiveOfferInfo>>("offerData");
    Write(title, activeOfferInfo->offerData->StoreItemName());
    Write(description, activeOfferInfo->offerData->StoreItemDescription());
    BuildRows(false);
    PlaySound(soundOpen);
    storeTile = StoreMain::HasInstance() ? StoreMain::Instance()->TileOf(*activeOfferInfo) : nullptr;
    Switch(layoutParent, bool(storeTile));
    Switch(tileRoom, bool(storeTile));
    if (storeTile) LiftTile();
    co_await UIScreen::PushRoutine(info);
}

// ---- The tile

static Vector3 MiddleOf(const RectTransform& rect)
{
    const RectTransform::Corners corners = rect.GetWorldCorners();
    return (corners.bottomLeft + corners.topRight) * 0.5f;
}

void NestedOfferController::LiftTile()
{
    constexpr float kGap = 20;
    const RectTransform& tile = storeTile->GetObject().GetRectTransform();
    const CombinationType shape = activeOfferInfo->offerData->CombinType;
    Switch(fxSingle2, shape == CombinationType::Single2);
    Switch(fxSingle3, shape == CombinationType::Single3);
    Switch(fxBanner, shape == CombinationType::Banner);
    tileRoom->SetMinHeight(tile.GetSize().y + kGap);
    Layout::Rebuild(GetObject());

    Tween::Stop(layoutParent);
    layoutParent->SetSize(tile.GetSize());
    layoutParent->SetPosition(MiddleOf(tileRoom->GetObject().GetRectTransform()));
    const Vector3 top = layoutParent->GetLocalPosition();
    layoutParent->SetPosition(MiddleOf(tile));
    m_placeInList = layoutParent->GetLocalPosition();
    const auto close = [](NestedOfferController& self) {
        PlaySound(self.soundClose);
        self.Back();
    };
    storeTile->SetNestedViewing(Bind(this, close), &layoutParent->GetObject(), true);
    Tween::LocalPosition(layoutParent, top, kWay).With(Ease::CubicOut);
}

void NestedOfferController::LowerTile()
{
    if (!storeTile) return;
    Tween::Stop(layoutParent);
    Tween::LocalPosition(layoutParent, m_placeInList, kWay).With(Ease::CubicInOut);
}

Routine NestedOfferController::PopRoutine()
{
    Tween::Stop(layoutParent);
    if (storeTile) storeTile->SetNestedViewing(nullptr, nullptr, false);
    storeTile = nullptr;
    co_await UIScreen::PopRoutine();
}

void NestedOfferController::BuildRows(bool keepsPosition)
{
    if (!StoreMain::HasInstance()) return;
    List<Ptr<ActiveOfferInfo>> children = StoreMain::Instance()->GetOfferListOffComboOrNested(activeOfferInfo, false);
    StableSort(children, [](const Ptr<ActiveOfferInfo>& a, const Ptr<ActiveOfferInfo>& b) { return a->weight > b->weight; });
    const List<Ptr<StoreRowData>> rows = StoreRowData::Combine(children);
    for (const Ptr<StoreRowData>& row : rows) row->DataPopulateCallback = Bind(this, &NestedOfferController::PopulateRow);
    mOffersScrollerController->SetData(rows);
    mOffersScrollerController->Reset(keepsPosition);
}

void NestedOfferController::PopulateRow(const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object)
{
    const StoreOfferCallback process = Bind(this, &NestedOfferController::OnClickOffer);
    const StoreRowOptions options{.fillsEmpty = true, .isFromStore = false};
    const Ptr<StoreRowData> offer = As<StoreRowData>(row);
    if (const Ref<StoreRowCombo> combo = object->GetComponentBelow<StoreRowCombo>(Inactive::Include))
        combo->Populate(offer, process, options);
    else object->GetComponentBelow<StoreOfferTileR37>(Inactive::Include)->Populate(offer, process, options);
}

void NestedOfferController::OnClickOffer(const Ptr<ActiveOfferInfo>& offer)
{
    if (!StoreMain::HasInstance()) return;
    StoreMain::Instance()->SetRefestNestedScreen(false);
    StoreMain::Instance()->OnClickOfferTileCallback(offer);
}

void NestedOfferController::OnFocus()
{
    UIScreen::OnFocus();
    if (StoreMain::HasInstance() && std::exchange(StoreMain::Instance()->needRefreshNestedScreen, false)) OnFocusManually();
}
void NestedOfferController::OnFocusManually() { StartRoutine(Reload()); }

Routine NestedOfferController::Reload()
{
    if (StoreMain::HasInstance()) co_await StoreMain::Instance()->ShowClaimed(mOffersScrollerController, IntroTween);
    BuildRows(true);
}

void NestedOfferController::CloseScreen()
{
    PaymentFunnel::SetStep(PaymentFunnel::Step::CloseNestedOffer, activeOfferInfo->offerData);
    if (StoreMain::HasInstance())
        for (const Ptr<ActiveOfferInfo>& child : StoreMain::Instance()->GetOfferListOffComboOrNested(activeOfferInfo, false))
            if (child->offerData && child->offerData->PlayerSeen()) child->PlayerSeen_Cache = true;
    LowerTile();
    UIScreen::CloseScreen();
}
