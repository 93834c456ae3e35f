#pragma once
#include "engine/scene/Component.h"
#include "events/contests/CSSTourDataBase_R48.h"
#include "superstars/Forward.h"
#include "ui/popups/UIToolTipScreen.h"
#include "ui/text/Countdown.h"

class ICSSTour_R44;
class Image;
class RewardTileScript;
class Text;
enum class UICSSIconLocation : int;

// Where an icon of contests was tapped, the game's bubble explains it: who earns more in a tour, how much, how often and until when.
class UICSSTooltip_R44 : public Component, public UIToolTipScreen {
    COMPONENT(UICSSTooltip_R44, Component)
public:
    using LineUp = List<Ptr<WrestlerItem>>;

    static constexpr const char* TEMPLATE_NAME = "ufe_css_boosted_tooltip_r44";
    // The tour outlives the bubble. Those of the line-up who earn more stand out.
    static void Show(const Ref<SceneObject>& icon, ICSSTour_R44& tour, UICSSIconLocation location, const LineUp& lineUp);
    static void Show(const Ref<SceneObject>& icon, const RBEEventData& contest, UICSSIconLocation location);
    static void ShowSeveral(const Ref<SceneObject>& icon); // contests

    void Populate(Ptr<ScreenInfo> info) override;
    void OnFrame() override;

    Ref<Text> mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl, mTimerLbl;
    Ref<SceneObject> mTimerParent, mCSSListParent, mBonusSingleParent, mBonusMultipleParent, mUICSSBonusMultipleLineTemplate;
    Ref<RewardTileScript> mBonusSingle;

private:
    void Build();
    void ShowTimes();
    void ShowAttempts(const List<std::string>& active);
    void ShowBonuses();
    void ShowSuperstars(const List<std::string>& active);

    ICSSTour_R44* m_tour = nullptr;
    UICSSIconLocation m_location{};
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
};
