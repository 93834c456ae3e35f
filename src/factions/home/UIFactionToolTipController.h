#pragma once
#include "ui/popups/UIToolTipController.h"

// The faction's screens explain themselves in the same bubble as all others.
using UIFactionToolTipController = UIToolTipController;
