/*
 * Ties four controller classes to the prefabs they are loaded from, one loader each; the first two
 * are marked FirstUse::AtOnce, the other two pass no such mark.
 */
#pragma once
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "core/ControllerLoader.h"

CONTROLLER_LOADER(LoadingAnimPanelLoader, LoadingAnimPanelController, "Prefabs/R43_UI_Preload_LoadingAnimation", FirstUse::AtOnce)
CONTROLLER_LOADER(LoadingProgressUILoader, NewLoadingUI_R43, "Prefabs/UI_LoadingProgressAnimation", FirstUse::AtOnce)
CONTROLLER_LOADER(UIServerWaitR33Loader, ICWaitIndicator, "Prefabs/UI_Server_Wait_R33")
CONTROLLER_LOADER(GVXLogoPanelLoader, BusyIcon3DController, "Prefabs/GVX_LogoPanel")
