#pragma once
#include "store/screen/StoreRowData.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class LayoutElement;
class StoreOfferTileR37;
class Text;

// What an offer holds that opens others. Its tile rises from the store's list to the top of the page, and goes back when that closes.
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
    Ref<RectTransform> layoutParent;                 // holds the face of the tile that was tapped
    Ref<LayoutElement> tileRoom;                     // where that comes to rest
    Ref<SceneObject> fxSingle2, fxSingle3, fxBanner; // the light behind it, by its shape
    Ptr<AudioClip> soundOpen, soundClose;

private:
    void LiftTile();
    void LowerTile();
    Routine Reload();
    void BuildRows(bool keepsPosition);
    void PopulateRow(const Ref<ScrollerTileCellView>& cell, const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& object);
    void OnClickOffer(const Ptr<ActiveOfferInfo>& offer);

    Ptr<ActiveOfferInfo> activeOfferInfo;
    Ref<StoreOfferTileR37> storeTile;
    Vector3 m_placeInList;
};
