#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "ui/popups/UIToolTipController.h"

class FactionActivityController_R47;
class Image;
class Text;
class Value;

// What a member does for his faction. The names are the server's.
ENUM(ActivitiesTrackType, faction_feud = 0, faction_rbe, faction_expeditions, faction_rushing_expedition, faction_heals,
    faction_solo_quests, total)

// One of these, before and now: figures by name, in the order in which they came.
class FactionActivitiesTracked {
public:
    using Figures = Map<std::string, float>;

    FactionActivitiesTracked(const Value& activity, ActivitiesTrackType type);
    // 1 when a figure has become better, -1 when worse, 0 when it is the same or can't be compared.
    int GetChange(const std::string& figure) const;

    ActivitiesTrackType actType;
    Figures Previous, Current;
};

// The row of an activity.
class FactionActivitiesBaseTile : public Component {
    COMPONENT(FactionActivitiesBaseTile, Component)
public:
    void Init(const Ptr<FactionActivitiesTracked>& activity);
    void OnTapTooltip();

private:
    struct Zone {
        Ref<SceneObject> available, unavailable;
        List<Ref<Text>> labels, values;
    };
    void Fill(const Zone& zone, const FactionActivitiesTracked::Figures& figures, bool isCurrent);

    Ptr<FactionActivitiesTracked> activitiesData;
    Ref<Text> nameTile_txt, previousZoneTitle_txt, currentZoneTitle_txt;
    Ref<SceneObject> tooltipRoot, previousAvailable, previousUnavailable, currentAvailable, currentUnavailable;
    List<Ref<Text>> listPrevStatsLable_txt, listPrevStatsValue_txt, listCurrentStatsLable_txt, listCurrentStatsValue_txt;
    List<Ref<Image>> listStatsArrow;
    UIToolTipController::Config tooltipConfig{.tailDirection = UIToolTipController::TailDirection::AutoUpDown};
};
