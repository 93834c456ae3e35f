#include "store/screen/NestedOfferController.h"

#include "analytics/PaymentFunnel.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Sort.h"
#include "engine/ui/Text.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowCombo.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"

DESCRIBE(NestedOfferController)
{
    TEMPLATE("Prefabs/frontEnd_store_v2_nested_offer");
    FIELDS(title, description, mOffersScrollerController)
    OPTIONAL_FIELDS(layoutParent, soundOpen, soundClose)
}

Routine NestedOfferController::PushRoutine(Ptr<ScreenInfo> info)
{
    activeOfferInfo = info->Get<Ptr<ActiveOfferInfo>>("offerData");
    Write(title, activeOfferInfo->offerData->StoreItemName());
    Write(description, activeOfferInfo->offerData->StoreItemDescription());
    BuildRows(false);
    PlaySound(soundOpen);
    storeTile = StoreMain::HasInstance() ? StoreMain::Instance()->TileOf(*activeOfferInfo) : nullptr;
    Switch(layoutParent, storeTile && layoutParent);
    if (storeTile && layoutParent)
        storeTile->SetNestedViewing(Bind(this,
                                        [](NestedOfferController& self) {
                                            PlaySound(self.soundClose);
                                            self.Back();
                                        }),
            layoutParent, true);
    co_await UIScreen::PushRoutine(info);
}

Routine NestedOfferController::PopRoutine()
{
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
    UIScreen::CloseScreen();
}
