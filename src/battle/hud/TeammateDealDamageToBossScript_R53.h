#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class Text;
class Texture;

ENUM(TeammateDamageType, SHIELD = 0, HP, DEBUFF)

// A card that tells what a teammate has done to the boss: two seconds, once its face is there.
class TeammateDealDamageToBossScript_R53 : public Component {
    COMPONENT(TeammateDealDamageToBossScript_R53, Component)
public:
    void InitHPDamageVFX(const std::string& portrait, int damage);
    void InitShield(GemType gem, int breakValue, const std::string& portrait);
    void Populate();
    void LoadTextureCallback(const Ptr<Texture>&) { Populate(); } // whatever it brought

    Ref<Image> ssPortraitImage, gemImage;
    Ref<Text> damageValueText;
    Ref<Animator> animator;
    TeammateDamageType damageType = TeammateDamageType::HP;

private:
    void Load(const std::string& portrait);
};
