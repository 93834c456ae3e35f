#pragma once
#include "engine/scene/Component.h"

struct FBRoomSlotData_R53;
struct PlayerAccoladeInfo;

// One player after a boss battle, with what they were best at.
class FBAccoladeSlot_R55 : public Component {
    COMPONENT(FBAccoladeSlot_R55, Component)
public:
    void Populate(const FBRoomSlotData_R53& player, const std::string& title, int score, const std::string& tooltip, bool isMVP);
};
