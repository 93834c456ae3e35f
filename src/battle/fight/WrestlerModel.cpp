#include "battle/fight/WrestlerModel.h"

#include "battle/fight/StrikeExclusionScript.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"

DESCRIBE(WrestlerModel) {}

void WrestlerModel::OnCreated()
{
    animator = GetComponent<Animator>();
    head = FindBelow(GetObject(), "Puppet_Head");
    pelvis = FindBelow(GetObject(), "Puppet_Pelvis");
    renderers = GetComponentsBelow<Renderer>();
    exclusion = GetComponent<StrikeExclusionScript>();
}
