#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "gacha/loot/ChangingPicture.h"

class BadgeScript_R51;
class GachaMainController_r7;
class GachaStarRangeController;
class GachaTileData;
class Image;
class RectTransform;
class Sprite;
class UICSSBonusIconLootStoreController_R44;
class UITweenController;
class ZQXText;

// An event in the list of loot: its picture, whom it can bring, and how long it is open. A tap opens its page.
class GachaTileScript_r7 : public Component {
    COMPONENT(GachaTileScript_r7, Component)
public:
    void Populate(const Ptr<GachaTileData>& row, const Ref<RectTransform>& visibleArea, const Ref<GachaMainController_r7>& list);
    std::string GetGachaID() const; // empty before the first row
    void OnClick();
    // The bubble that tells the price.
    void OnClickMacGuffinOpen();
    void OnClickMacGuffinClose();

    void OnFrame() override;
    void OnDestroyed() override;

    Ref<Image> gachaArt;
    Ref<ZQXText> gachaName, gachaDesc;
    Ref<SceneObject> expirationTimeGroup;
    Ref<ZQXText> expirationTime;
    Ref<SceneObject> stackCountGroup, stackProgressBarGlow;
    Ref<ZQXText> stackCount;
    Ref<Image> stackIcon, bgProgressBar, stackProgressBar;
    Ptr<Sprite> originalProgressBarSprite, yellowProgressBarSprite;
    Ref<BadgeScript_R51> badgeIconR51Script;
    Ref<SceneObject> secondaryStickerGroup;
    Ref<ZQXText> secondarySticker;
    Ref<GachaStarRangeController> StarRange;
    Ref<ZQXText> MacGaffinInfoText;
    Ref<UITweenController> MacGaffinInfoShow, MacGaffinInfoHide;
    Ref<UICSSBonusIconLootStoreController_R44> mCSSRBEController;
    List<Ref<Image>> featuredFaces; // of the superstars that the event advertises
    Ref<SceneObject> notYetOpen;    // lies over the picture until the event begins

private:
    void ShowFeatured();
    void ShowStack();
    void ShowInfoText();
    void UpdateTimer();
    void NoteSeen();

    Ptr<GachaTileData> data;
    Ref<GachaMainController_r7> gachaMain;
    Ref<RectTransform> scrollTransform;
    bool inited = false;
    float timeCounter = 0;
    bool macGuffinShowing = false;
    ChangingPicture m_art, m_stackIcon;
    List<ChangingPicture> m_faces;
};
