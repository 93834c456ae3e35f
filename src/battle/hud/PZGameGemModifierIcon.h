#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class AbilityData;
class Image;
class Sprite;
enum class GemType : int;

// The icon of a gem's modifier with its shadow. Stamps show the icon of a move with it.
class PZGameGemModifierIcon : public Component {
    COMPONENT(PZGameGemModifierIcon, Component)
public:
    void SetSprite(const Ptr<Sprite>& sprite, bool activate);
    void SetSprite(const Ptr<AbilityData>& move); // nothing for a move without an icon
    void SetShadow(const Ptr<Sprite>& sprite, GemType type);

    Ref<Image> modifierIcon, modifierShadow;
};

// Marks what lights a gem up.
class GemHighlight : public Component {
    COMPONENT(GemHighlight, Component)
};
