#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Text;
class WrestlerItem;
class WrestlerTileScript;
struct SuperstarInfoMove;

// A superstar at a glance: how strong, how healthy, and his moves. SuperstarInfoStrip shows several, and leads on to the rest.
class SuperstarInfoCard : public Component {
    COMPONENT(SuperstarInfoCard, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, bool isOpponent);
    void OnClick() { onClick(); }

    Callback<> onClick;

    // Parts of the template
    Ref<WrestlerTileScript> tile;
    Ref<Text> superstarName, talent, health;
    List<SuperstarInfoMove> moves;
    Ref<SceneObject> ownMark, opponentMark;
};
