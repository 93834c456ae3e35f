#include "ui/stack/WholePage.h"

#include "engine/ui/Canvas.h"
#include "ui/stack/UIScreen.h"

bool IsWholePage(const UIScreen& screen)
{
    const Ref<Canvas> canvas = screen.GetComponent<Canvas>();
    return !screen.KeepUnderlyingScreen && canvas && canvas->GetSortingLayer() != "UI Menus";
}
