#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class FactionMissionResponseData;

// The bar that shows how far a selection gets in one of a mission's bonus objectives.
class FactionMissionBonusObjectiveScript : public Component {
    COMPONENT(FactionMissionBonusObjectiveScript, Component)
public:
    void Init(int objective, const List<std::string>& superstars, const Ptr<FactionMissionResponseData>& mission);
    void OnChangeListSS(const List<std::string>& superstars, bool isFirstFill);
};
