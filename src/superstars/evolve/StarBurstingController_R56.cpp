#include "superstars/evolve/StarBurstingController_R56.h"

#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(StarBurstingController_R56) { FIELDS(root, anim, currentStarImg, newStarImg, currentStarTxt, newStarTxt) }
DESCRIBE(StarBurstingAnimSmb) {}
DESCRIBE(Evolve6StarsFlyAnimSmb) {}

// While stars are filled, it counts those that shine.
static void Show(const WrestlerItem& wrestler, const Ref<Image>& star, const Ref<Text>& number, bool active, bool isFilling)
{
    const WrestlerTier tier = wrestler.Form->Tier();
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    Switch(star, active);
    if (star && sprites)
        star->SetSprite(!isFilling && wrestler.StartedRarity < wrestler.Form->Rarity() ? sprites->GetNewBlankRarityStarSprite(tier)
                                                                                       : sprites->GetNewRarityStarSprite(tier));
    Write(number, Grouped(isFilling ? wrestler.StartedRarity : wrestler.Form->Rarity()));
    if (number) number->SetColor(WrestlerTileScript::SetColorForNewRarityStar(tier));
}

void StarBurstingController_R56::Setup(
    const Ptr<WrestlerItem>& current, const Ptr<WrestlerItem>& next, bool activeStar1, bool activeStar2, bool needClone)
{
    const bool isFilling = current && next && current->Form == next->Form;
    if (current) {
        Show(*current, currentStarImg, currentStarTxt, activeStar1, isFilling);
        if (needClone && !activeStar1 && currentStarImg && anim) {
            starClone = Instantiate(&currentStarImg->GetObject(), &anim->GetObject());
            starClone->GetTransform().SetLocalScale({3, 3, 3});
            starClone->SetActive(true);
        }
    }
    if (next) Show(*next, newStarImg, newStarTxt, activeStar2, isFilling);
    if (anim) anim->SetComponentEnabled(false);
}

void StarBurstingController_R56::ChangeStarRoot(Vector3 position, Vector3 scale)
{
    if (!root) return;
    root->GetTransform().SetLocalScale(scale);
    root->GetTransform().SetLocalPosition(position);
}

void StarBurstingController_R56::PlayAnim()
{
    Switch(starClone, false);
    isFusing = false;
    if (!anim) return;
    anim->SetComponentEnabled(true);
    anim->SetTrigger("Burst");
}

void StarBurstingController_R56::PlayFusingAnim()
{
    isFusing = true;
    if (!anim) return;
    anim->SetComponentEnabled(true);
    anim->SetTrigger("Fusing");
}

void StarBurstingAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int)
{
    if (animator.GetComponentAbove<StarBurstingController_R56>()) animator.SetComponentEnabled(false);
}

void Evolve6StarsFlyAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int)
{
    if (animator.GetComponentAbove<CanvasGroup>()) animator.SetComponentEnabled(false);
}
