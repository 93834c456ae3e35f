#include "app/home/ScreenQueries.h"

std::string TopScreenName()
{
    const Ref<UIScreen> top = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top ? top->m_PrefabShortName : "";
}

bool IsOnStack(std::string_view shortName)
{
    return UIManager::Instance()->GetAllScreens().Any(
        [&](const Ref<UIScreen>& screen) { return screen && screen->m_PrefabShortName == shortName; });
}
