#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "events/contests/AnchorHelper.h"
#include "superstars/Forward.h"

class CanvasGroup;
class ICSSIdentifierData_R44;
class ICSSTour_R44;
class Image;
class RBEEventData;
class RectTransform;

ENUM(UICSSIconLocation, None = 0, BattleHub, LootStore, Cylinder, Pre_Match, BlitzOrFightCardLineSet, BlitzPrizeWall, ContextualUpsell)

// Marks what pays more in a contest: with the contest's picture, with that of the one superstar who counts, or with a "C" for several. A
// tap explains it, except where its place is None.
//
//     UICSSBoostedIcon_R44::CreateInstance(holder)->SetData(contest).Build(UICSSIconLocation::BattleHub, 50);
class UICSSBoostedIcon_R44 : public Component {
    COMPONENT(UICSSBoostedIcon_R44, Component)
public:
    using Location = UICSSIconLocation;

    static Ref<UICSSBoostedIcon_R44> CreateInstance(const Ref<SceneObject>& parent);
    UICSSBoostedIcon_R44& SetData(const Ptr<RBEEventData>& event);
    UICSSBoostedIcon_R44& SetData(ICSSTour_R44& tour, bool showRBEIcon); // the tour outlives the icon's tap
    UICSSBoostedIcon_R44& SetData(const Ptr<ICSSIdentifierData_R44>& superstar, bool showIconC);
    UICSSBoostedIcon_R44& SetFlagShowIconC(bool shown);
    UICSSBoostedIcon_R44& SetFlagShowIconCGeneric(bool isForSeveral); // contests or superstars at once
    UICSSBoostedIcon_R44& SetFlagCompleted(bool completed);
    UICSSBoostedIcon_R44& SetFilledWrestlers(const List<Ptr<WrestlerItem>>& lineUp);
    UICSSBoostedIcon_R44& SetTooltipAnchorHelper(AnchorHelper anchor);
    void Build(Location location, float size);
    void UpdateGreyState(bool isNormal);
    void OnClick();

    Ref<RectTransform> mRoot; // drawn 100 wide
    Ref<CanvasGroup> mRectHolderCanvasGroup;
    Ref<Image> mIcon, mCSSFrame;
    Ref<SceneObject> mIconC, mGenericIconC, mCompletedMarkIcon;

private:
    void ShowPicture();

    ICSSTour_R44* iTour = nullptr;
    Ptr<RBEEventData> rbeEvent;
    Ptr<ICSSIdentifierData_R44> cssIdentifierData;
    List<Ptr<WrestlerItem>> mFilledWrestlers;
    Location mLocation = Location::None;
    AnchorHelper mTooltipAnchorHelper = AnchorHelper::None;
    bool mShowRBEIcon = false, mShowIconC = false, mShowIconCGeneric = false, mIsCompleted = false;
};

// A row of them for some contests: those made once are used again.
class ContestIcons {
public:
    void Show(const Ref<SceneObject>& parent, const List<Ptr<RBEEventData>>& contests, UICSSIconLocation location, float size, int most,
        bool showIconC = false, bool isOneForAll = false);

private:
    List<Ref<UICSSBoostedIcon_R44>> m_icons;
};
