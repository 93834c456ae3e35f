#include "gacha/boxes/pull/SBGGachaCardController.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"

DESCRIBE(SBGGachaCardController)
{
    FIELDS(cardFront, cardBack, picture)
    FIELD(tierEffects).Size(4);
}

void SBGGachaCardController::EnableEffect(int tier)
{
    if (!tierEffects.empty()) Switch(tierEffects[size_t(std::clamp(tier, 0, tierEffects.Count() - 1))], true);
}

void SBGGachaCardController::DisableEffect()
{
    for (const Ref<SceneObject>& effect : tierEffects) Switch(effect, false);
}

void SBGGachaCardController::EnableCardFaces(bool shown)
{
    Switch(cardFront, shown);
    Switch(cardBack, shown);
}

void SBGGachaCardController::EnableCardBack()
{
    Switch(cardFront, false);
    Switch(cardBack, true);
}

void SBGGachaCardController::ShowFront()
{
    Switch(cardFront, true);
    Switch(cardBack, false);
}

void SBGGachaCardController::SetPicture(const Ptr<Sprite>& reward) { picture->SetSprite(reward); }
