#include "app/home/PointGains.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

void ShowOneOf(const Ref<UITweenController>& shown, const Ref<UITweenController>& hidden)
{
    Switch(hidden, false);
    Switch(shown, true);
}

void PlayOneOf(const Ref<UITweenController>& played, const Ref<UITweenController>& hidden)
{
    ShowOneOf(played, hidden);
    PlayTween(played);
}

Ref<SceneObject> PlayGain(const Ref<SceneObject>& animation, const Ref<SceneObject>& root, const char* state)
{
    if (!animation) return nullptr;
    const Ref<SceneObject> gain = Instantiate(animation, root);
    gain->SetActive(true);
    if (const Ref<Animator> animator = gain->GetComponent<Animator>()) animator->Play(state);
    return gain;
}
