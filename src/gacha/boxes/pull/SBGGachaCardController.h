#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class Sprite;

// A card on the table of the pull room.
class SBGGachaCardController : public Component {
    COMPONENT(SBGGachaCardController, Component)
public:
    void EnableEffect(int tier); // its glow; 0 is the best
    void DisableEffect();
    void EnableCardFaces(bool shown);
    void EnableCardBack(); // face down
    void ShowFront();
    void SetPicture(const Ptr<Sprite>& reward);

    Ref<SceneObject> cardFront, cardBack;
    Ref<Image> picture; // on its front
    List<Ref<SceneObject>> tierEffects;
};
