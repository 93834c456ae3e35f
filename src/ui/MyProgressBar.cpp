#include "ui/MyProgressBar.h"

#include "engine/ui/Image.h"

DESCRIBE(MyProgressBar) { FIELDS(foregroundImage) }

void MyProgressBar::SetValue(float value) { foregroundImage->SetFillAmount(value); }
