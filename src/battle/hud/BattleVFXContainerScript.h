#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

// Where the effects of gems lie. Slow devices have simpler ones.
class BattleVFXContainerScript : public Component {
    COMPONENT(BattleVFXContainerScript, Component)
public:
    List<std::string> pathsGemMatchHirezTemplate{"VFX/VFX_UI_GemMatch_Grey", "VFX/VFX_UI_GemMatch_Grey", "VFX/VFX_UI_GemMatch_Red",
        "VFX/VFX_UI_GemMatch_Blue", "VFX/VFX_UI_GemMatch_Green", "VFX/VFX_UI_GemMatch_Yellow", "VFX/VFX_UI_GemMatch_Purple",
        "VFX/VFX_UI_GemMatch_Loot", "VFX/VFX_UI_GemMatch_Rainbow"}; // by the place of a gem type among all of them
    std::string pathVFXRainbowShowUpTemplate = "VFX/VFX_UI_Rainbow_Show_Up";
    std::string pathGemMatchLowRezTemplate = "VFX/VFX_UI_GemMatch_Grey_LowRez";
    std::string pathBlastHiRezTemplate = "VFX/VFX_UI_ModBomb_GemExplo_Yellow";
    std::string pathBlastLowRezTemplate = "VFX/VFX_UI_GemModifier_Blast_LowRez";
    std::string pathGemAddHiRezTemplate = "VFX/VFX_UI_CardCharge_Grey";
    std::string pathGemAddLowRezTemplate = "VFX/VFX_UI_CardCharge_Grey_LowRez";
    std::string pathGemFlyHiRezTemplate = "VFX/VFX_UI_GemMatchFly";
    std::string pathGemFlyLowRezTemplate = "VFX/VFX_UI_GemMatchFly_LowRez";
};
