#pragma once
#include "engine/scene/Component.h"

class Image;
class PlayerState;
class Slider;
class Text;
enum class PlayerType : int;

// How the player's fighter has come out of the battle that has just ended.
class FactionFeudMatchSummaryTileScript : public Component {
    COMPONENT(FactionFeudMatchSummaryTileScript, Component)
public:
    void Populate();
    static Ptr<PlayerState> FirstFighter(PlayerType side); // none without a battle

private:
    Ref<Image> wrestlerPortrait;
    Ref<Slider> healthBar;
    Ref<Text> val_hitPoints;
};
