#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/feud/FeudHub.h"

class FightCardLook;
class Image;
class Text;

// The name of the feud and its time, how the player's faction stands, and what comes next.
class FeudBanner : public Component {
    COMPONENT(FeudBanner, Component)
public:
    void Show(FeudHub::DisplayMode mode);
    void OnClickHelp();

    void OnEnabled() override;

    Ref<Text> val_FeudTitle, val_FrontPageTimerType, val_FrontPageTimer, val_MainInfo, val_FactionWarScore;
    Ref<Image> PendingFactionImage;
    Ref<FightCardLook> look; // in the colours of the feud

private:
    std::string DescribeSituation() const;
    void ShowTime();
    void UpdateMainInfoText(const std::string& words);
    Routine TellSoon(std::string words);

    FeudHub::DisplayMode m_mode = FeudHub::DisplayMode::Unset;
    RoutineHandle m_telling;
};
