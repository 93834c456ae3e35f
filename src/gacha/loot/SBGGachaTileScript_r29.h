#pragma once
#include "engine/scene/Component.h"

class BadgeScript_R51;
class GachaMainController_r7;
class Image;
class RectTransform;
class SBGDataResponse;
class SBGGachaTileData;
class UITweenController;
class ZQXText;

// A social box in the list of loot.
class SBGGachaTileScript_r29 : public Component {
    COMPONENT(SBGGachaTileScript_r29, Component)
public:
    static constexpr float COUNTER_INTERVAL = 1; // seconds

    void Populate(const Ptr<SBGGachaTileData>& row, const Ref<RectTransform>& visibleArea, const Ref<GachaMainController_r7>& list);
    void PopulateBadge();
    std::string GetSBGGachaID() const; // empty before the first row
    int64_t GetLTCCurrencyAmount(std::string_view currencyID) const;
    void OnClick();
    void OnClickLockedTile();
    void OnClickMacGuffinOpen();
    void OnClickMacGuffinClose();

    void OnFrame() override;

    Ref<ZQXText> mSBGName, mDescLbl, mTimeLeftLbl, mJoinNowLbl;
    Ref<Image> mSBGTexture;
    Ref<BadgeScript_R51> badgeIconR51Script;
    Ref<SceneObject> mStackCountGroup; // the currency of the box
    Ref<ZQXText> mStackCount;
    Ref<Image> mStackIcon;
    Ref<SceneObject> mMacGaffinInfo; // a bubble that explains it
    Ref<ZQXText> mMacGaffinInfoText;
    Ref<UITweenController> mMacGaffinInfoShow, mMacGaffinInfoHide;
    Ref<SceneObject> lockedStateContainer;
    Ref<UITweenController> lockShakingAnim;

private:
    const SBGDataResponse& Box() const;
    void ShowCurrency();
    void ShowTime();
    bool IsInView() const;

    Ptr<SBGGachaTileData> mSBGData;
    Ref<RectTransform> scrollRect;
    Ref<GachaMainController_r7> gachaMain;
    bool mIsEventExpire = false; // it stays as it is
    bool mMacGuffinShowing = false;
    bool inited = false;
    float timeCounter = 0;
};
