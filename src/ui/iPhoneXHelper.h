#pragma once
#include "ui/AndroidScreenHelper.h"

// An AndroidScreenHelper that acts only when it is called, and adds the height that the content lacks on this screen.
class iPhoneXHelper : public AndroidScreenHelper {
    COMPONENT(iPhoneXHelper, AndroidScreenHelper)
public:
    void Init() override {}
    void ChangeOffsetMax() override;
    void ChangeRectTransformSize() override;

private:
    Vector2 v2Backup; // the values that it started from
    float hBackup = kKeep;
};
