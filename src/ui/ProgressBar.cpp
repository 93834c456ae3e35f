#include "ui/ProgressBar.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ProgressBar) {}

void ProgressBar::SetSliderActive(bool active) { NOT_BUILT(); }
void ProgressBar::SetText(const std::string& text) { NOT_BUILT(); }
void ProgressBar::SetFillAmount(float amount) { NOT_BUILT(); }
