#pragma once
#include "ui/popups/ToastController.h"

class UIScreen;

// What toasts know of the rest of the game: what progress they tell of, and where they lead.

// None when there is nothing to tell.
Ptr<ToastController::QueueItem> MakeProgressToast(R26_ProgressToastType type, const Value& data);
// Goes where the toast's link leads; false when the toast stays.
bool FollowToastLink(const ToastController::QueueItem& item);
// The stacked screen of that template.
Ref<UIScreen> FindStacked(std::string_view shortName);
