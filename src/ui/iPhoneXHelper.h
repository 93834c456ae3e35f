#pragma once
#include "ui/AndroidScreenHelper.h"

// The changes of its base, made when others call for them; heights follow from what the content needs on this screen.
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
