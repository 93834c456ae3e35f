#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AudioSource;
class FigurePicture;
class Image;
class SubscriptionViewAllJQVS;
class Text;
class WrestlerItem;

// A superstar of the gallery.
class SubsJQVSPreviewTile : public Component {
    COMPONENT(SubsJQVSPreviewTile, Component)
public:
    void Populate(const Ref<SubscriptionViewAllJQVS>& gallery, const Ptr<WrestlerItem>& superstar, int place);
    void OnClick();

    int index = 0; // in the gallery

private:
    Ref<SubscriptionViewAllJQVS> mSubsViewAllJQVS;

    // ---- Template
    Ref<SceneObject> mStarsHolder;
    Ref<Image> mWrestlerImg;
    Ref<FigurePicture> figure;
    Ref<Text> superstarName, superstarTitle, talent, moves;
};

// The superstars who only come with subscriptions. A tap shows one of them in full, and his screen leads on to the others.
class SubscriptionViewAllJQVS : public UIScreen {
    COMPONENT(SubscriptionViewAllJQVS, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_subs_view_all_jqvs";

    void Setup() override;
    using UIScreen::OnFocus;
    void OnFocus() override;

    void OnClick(const SubsJQVSPreviewTile& tile) { Open(tile.index); }
    void OnShowOtherJQVS(int nextIndex);                    // once the screen of the one before has closed; it goes round
    void OnClickGotoRoster();                               // from there
    void PlayVipRoomTween() { mIsPlayVipRoomTween = true; } // it comes back on top

private:
    void Open(int index);

    List<Ptr<WrestlerItem>> mWrestlerItems;
    List<Ref<SubsJQVSPreviewTile>> mSubsJQVSPreviewTiles;
    bool mIsOpenNextJQVS = false, mIsPlayVipRoomTween = false;
    int mNextJQVSIndex = 0;

    // ---- Template
    Ref<SubsJQVSPreviewTile> mJqvsPreviewTile;
    Ref<SceneObject> mTilesContainer;
};
