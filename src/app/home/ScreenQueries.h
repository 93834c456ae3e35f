#pragma once
#include "ui/stack/UIManager.h"

// What the home and its bars ask about the screen stack.

std::string TopScreenName(); // its short name; empty without one
bool IsOnStack(std::string_view shortName);

// The screen of that class, on the stack or kept for later. None before it was first opened.
template <class Screen>
Ref<Screen> FindScreen()
{
    return UIManager::Instance()->TryGetScreen<Screen>();
}

// The same, but only while it is on the stack.
template <class Screen>
Ref<Screen> FindOnStack()
{
    const Ref<Screen> screen = FindScreen<Screen>();
    return screen && UIManager::Instance()->GetAllScreens().Contains(screen) ? screen : nullptr;
}
