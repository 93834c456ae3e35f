#include "app/home/PointGains.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "ui/UITweenController.h"

void ShowOneOf(const Ref<UITweenController>& shown, const Ref<UITweenController>& hidden, bool plays)
{
    if (hidden) hidden->GetObject().SetActive(false);
    if (!shown) return;
    shown->GetObject().SetActive(true);
    if (plays) shown->Play();
}

Ref<SceneObject> PlayGain(const Ref<SceneObject>& animation, const Ref<SceneObject>& root, const char* state)
{
    if (!animation) return nullptr;
    const Ref<SceneObject> gain = Instantiate(animation, root);
    gain->SetActive(true);
    if (const Ref<Animator> animator = gain->GetComponent<Animator>()) animator->Play(state);
    return gain;
}
