#pragma once
#include "store/screen/StoreRowData.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class StoreOfferTileR37;
class Text;

// What an offer holds that opens others.
class NestedOfferController : public UIScreen {
    COMPONENT(NestedOfferController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void CloseScreen() override;
    Routine PopRoutine() override;
    void OnFocusManually();

    Ref<Text> title, description;
    Ref<MultiViewScrollerController> mOffersScrollerController;
    Ref<SceneObject> layoutParent; // the face of the tile that was tapped
    Ptr<AudioClip> soundOpen, soundClose;

private:
    Routine Reload();
    void BuildRows(bool keepsPosition);
    void PopulateRow(const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object);
    void OnClickOffer(const Ptr<ActiveOfferInfo>& offer);

    Ptr<ActiveOfferInfo> activeOfferInfo;
    Ref<StoreOfferTileR37> storeTile;
};
