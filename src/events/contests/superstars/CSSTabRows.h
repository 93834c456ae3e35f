#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class AudioClip;
class Button;
class CSSData_R44;
class ICSSTour_R44;
class Image;
class ScrollView;
class Slider;
class Text;
class UICSSTab_R44;

// Rows of the tab of a contest's superstars.

// One of them in the strip.
class CSSTabWrestlerSelectionTile_R44 : public Component {
    COMPONENT(CSSTabWrestlerSelectionTile_R44, Component)
public:
    void Populate(const Ptr<CSSData_R44>& superstar, bool isSelected, Callback<const Ptr<CSSData_R44>&> select);
    void OnClick();

    Ref<Image> mCSSIcon, mCSSFrame;
    Ref<SceneObject> mGetSection, mSelectedArrow, badgeIcon;
    Ref<SceneObject> notOwned; // a veil
    Ptr<AudioClip> buttonPressAudio;

private:
    Ptr<CSSData_R44> cssData;
    bool m_isSelected = false;
    Callback<const Ptr<CSSData_R44>&> m_select;
};

// The strip, the name of the chosen one, and what can be done about him.
class UICSSTabWrestlerSelectionRow_R44 : public Component {
    COMPONENT(UICSSTabWrestlerSelectionRow_R44, Component)
public:
    ENUM_IN_CLASS(ButtonActionType, ClaimFreeCSS = 0, ViewCSS, FindFromSource, CantFindFromSource)

    void Populate(const Ptr<UICSSTab_R44>& tab);
    void OnClickButtonAction();

    Ref<Text> mCSSName, mCSSTitle, mActionBtnLabel;
    Ref<SceneObject> mTilesHolder, mTileTemplate;
    Ref<ScrollView> mScrollHolder;

private:
    void ShowTiles();
    ButtonActionType FindAction(const CSSData_R44& superstar) const;
    void ShowSuperstar(const CSSData_R44& superstar);

    Ptr<UICSSTab_R44> mUICSSTab;
    List<Ref<CSSTabWrestlerSelectionTile_R44>> mTiles; // those that are not needed are hidden
    ButtonActionType mBtnActionType = ButtonActionType::ViewCSS;
};

// A tour that pays the chosen one more just now. A tap leads there.
class UICSSTabTourRow_R44 : public Component {
    COMPONENT(UICSSTabTourRow_R44, Component)
public:
    struct Line {
        Ptr<ICSSTour_R44> tour;
        std::string cssID, bookID, chapterID; // the last two for a chapter of the server's books
        bool showBadge = false;
    };
    void Populate(const Line& line, Callback<> onEnd);
    void OnClick();

    void OnFrame() override;

    Ref<Image> mBannerImg;
    Ref<Text> mTourLbl, mTimerLbl, mPvEProgressionLbl, mNotPvEProgressionLbl_1, mNotPvEProgressionLbl_2;
    Ref<SceneObject> mTimerHolder, mPvEProgressionPart, mNotPvEProgressionPart, BadgeIcon;
    Ref<Slider> mPvEProgressionSlider;

private:
    void ShowProgress();

    Line m_line;
    Callback<> m_onEnd; // of its window
    Countdown m_countdown;
};
