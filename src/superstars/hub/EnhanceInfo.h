#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

#include <string>

class Sprite;

// One thing that the next awakening or evolution of a superstar unlocks.
class EnhanceInfo {
public:
    // Also the places of the shared icons.
    ENUM_IN_CLASS(InfoType, None = 0, MaxLevel, NewMove, NewMoveLevel, NewTrainerSkill, UpTalent, CritGems, CritMoves, CritDMGGems,
        CritDMGMoves, DodgeGems, DodgeMoves, UpHealth)

    EnhanceInfo(InfoType type, std::string title, std::string body);

    InfoType Type;
    Ptr<Sprite> IconSprite;
    std::string Title, Body;
    int BadgeCount = 0; // new slots for trainers; 0 for all other kinds
};
