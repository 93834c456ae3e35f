#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "events/contests/AnchorHelper.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "superstars/Forward.h"
#include "ui/text/Countdown.h"

class Canvas;
class ICSSTour_R44;
class Image;
class RewardTileScript;
class Text;
class UIScreen;
enum class UICSSIconLocation : int;

// The bubble beside an icon of contests. It explains who earns more in a tour, how much, how often and until when. It goes with the
// icon and with the screen on which that stands.
//
//     UICSSTooltip_R44::CreateInstance()->SetData(*quest).Build(UICSSIconLocation::Cylinder, &GetObject());
class UICSSTooltip_R44 : public Component {
    COMPONENT(UICSSTooltip_R44, Component)
public:
    using LineUp = List<Ptr<WrestlerItem>>;

    static constexpr const char* TEMPLATE_NAME = "ufe_css_boosted_tooltip_r44";
    static Ref<UICSSTooltip_R44> CreateInstance();
    UICSSTooltip_R44& SetData(ICSSTour_R44& tour); // it outlives the bubble
    UICSSTooltip_R44& SetData(const Ptr<RBEEventData>& contest);
    UICSSTooltip_R44& SetMultiRBE(); // several contests
    UICSSTooltip_R44& SetAnchorOverride(AnchorHelper anchor);
    void Build(UICSSIconLocation location, const Ref<SceneObject>& target, const LineUp& lineUp = {}); // its members stand out
    void Close();

    void OnFrame() override;
    void OnDestroyed() override;

    Ref<Canvas> mCanvas;
    Ref<RectTransform> mAnchor, mRoot; // at the icon; what is shown there
    List<Ref<SceneObject>> mArrows;    // these two by AnchorHelper; not all have an arrow
    List<Vector2> mOffsets;
    Ref<Text> mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl, mTimerLbl;
    Ref<SceneObject> mTimerParent, mCSSListParent, mBonusSingleParent, mBonusMultipleParent, mUICSSBonusMultipleLineTemplate;
    Ref<RewardTileScript> mBonusSingle;

private:
    Routine Place();
    AnchorHelper ChooseAnchor(Vector2 place) const;
    std::string DescribeContest() const; // empty: it is about a tour
    void ShowTour();
    void ShowTimes(bool pays);
    void ShowAttempts(const List<std::string>& active);
    void ShowBonuses();
    void ShowSuperstars(const List<std::string>& active);

    Ref<SceneObject> m_target;
    Ref<UIScreen> m_screen; // on which it stands
    ICSSTour_R44* m_tour = nullptr;
    Ptr<RBEEventData> rbeEvent;
    bool isMultiRBE = false;
    AnchorHelper mAnchorOverride = AnchorHelper::None;
    UICSSIconLocation mLocation{};
    LineUp mFilledWrestler;
    Ptr<CSSTourDataBase_R48> mTourData;
    Ptr<CSSTourDataSchedule_R44> mCurrentSchedule;
    CSSTourDataBase_R48::BoostedType m_type{};
    Countdown m_countdown; // of the highest bonus
};

// "+50", with the superstar who earns it.
class UICSSBonusMultipleTile_R44 : public Component {
    COMPONENT(UICSSBonusMultipleTile_R44, Component)
public:
    void Populate(const CSSTourDataBase_R48& tour, const std::string& cssID, const std::string& item, int quantity, bool cssFilled);

    Ref<SceneObject> mIconHolder, mMarkGo;
    Ref<Text> mAmountLbl, m_AttemptedLbl;
    Ref<Image> mReward;
    Color mCSSSelectedColor; // of the amount of who is in the line-up
};
