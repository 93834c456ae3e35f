#include "app/home/MenuBaseScript.h"

#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/SendMessage.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MenuBaseScript)
{
    FIELDS(menuType, root, mForceHideBottomMenu)
    OPTIONAL_FIELDS(ShowTween, HideTween)
}

bool MenuBaseScript::IsActive() const { return root && root->IsActiveItself(); }
bool MenuBaseScript::IsAnimationActive() const
{
    return (ShowTween && ShowTween->AnyTweenPlaying()) || (HideTween && HideTween->AnyTweenPlaying());
}

void MenuBaseScript::Show()
{
    const bool wasLeaving = HideTween && HideTween->AnyTweenPlaying();
    if (wasLeaving) HideTween->End(); // which leaves the panel as far as it has faded
    if (IsActive() && !wasLeaving) return;
    if (!IsActive()) ForceShow();
    if (ShowTween) ShowTween->Play();
}

void MenuBaseScript::Hide(Callback<> done)
{
    if (!IsActive()) return done();
    m_hidden = std::move(done);
    PlayTween(HideTween, Bind(this, &MenuBaseScript::OnHidden));
}

void MenuBaseScript::OnHidden()
{
    ForceHide();
    std::exchange(m_hidden, nullptr)();
}

void MenuBaseScript::ForceShow()
{
    if (root) root->SetActive(true);
    EnableRaycaster(true);
    if (ShowTween) ShowTween->ForceEnd(); // or it would stay as faded as it left
    Tell("MenuShowFunc");
}

void MenuBaseScript::ForceHide()
{
    Tell("MenuHideFunc");
    if (root) root->SetActive(false);
}

void MenuBaseScript::EnableRaycaster(bool enable)
{
    for (const Ref<CanvasRayCaster>& caster : GetComponentsBelow<CanvasRayCaster>(Inactive::Include)) caster->SetComponentEnabled(enable);
}

void MenuBaseScript::Tell(std::string_view operation)
{
    const Ref<SceneObject> self = &GetObject();
    SendMessage(self, operation);
    for (const Ref<SceneObject>& child : self->Children()) SendMessage(child, operation);
}
