#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class InvasionMapBattleSlotData_R28;
class InvasionTeamData_R28;
class Text;

// How the three teams of an invasion stand beside each other; the player's comes first.
class InvasionMapUIStatisticController_R28 : public Component {
    COMPONENT(InvasionMapUIStatisticController_R28, Component)
public:
    void PopulateFromMap();                                      // places without a team stay as they are
    void Populate(const List<Ptr<InvasionTeamData_R28>>& teams); // by a list; all others are shown as absent
    static std::string ShortenName(const std::string& name);

    void OnEnabled() override;

    bool isPopulateStatisticDone = false; // from the map, at least once

private:
    void Fill(const InvasionTeamData_R28& team, size_t column);
    void SetPresent(size_t column, bool isPresent);
    void OnUpdatePointAndRank(const Ptr<InvasionMapBattleSlotData_R28>& battle);

    List<Ref<SceneObject>> BG_Active, BG_Inactive, Info_Active, Info_Inactive;
    List<Ref<Image>> RankIcon;
    List<Ref<Text>> RankTitle, FactionName, InvasionPoint, MultipleValue;
};
