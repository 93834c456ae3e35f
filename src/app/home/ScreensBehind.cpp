#include "app/home/ScreensBehind.h"

#include "app/home/MainMenuController.h"
#include "engine/ui/Canvas.h"
#include "ui/stack/UIManager.h"

void ScreensBehind::Hide(std::string_view screen)
{
    const auto hide = [this](const Ref<Canvas>& canvas) {
        if (!canvas || !canvas->IsComponentEnabled()) return;
        canvas->SetComponentEnabled(false);
        m_hidden.Add(canvas);
    };
    bool isBehind = false;
    for (const Ref<UIScreen>& one : UIManager::Instance()->GetAllScreens()) {
        if (isBehind) hide(one->rootCanvas());
        isBehind = isBehind || one->m_PrefabShortName == screen;
    }
    if (const Ref<MainMenuController> home = MainMenuController::Instance()) hide(home->GetComponentAbove<Canvas>(Inactive::Include));
}

void ScreensBehind::Show()
{
    if (m_hidden.empty()) return;
    for (const Ref<Canvas>& canvas : std::exchange(m_hidden, {}))
        if (canvas) canvas->SetComponentEnabled(true);
    UIManager::Instance()->SortCanvases();
}
