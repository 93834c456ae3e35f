#pragma once
#include "engine/ui/ContentSizeFitter.h"

class RectTransform;

// As wide as its content, up to a maximum.
class ContentSizeFitterMaxWidth : public ContentSizeFitter {
    COMPONENT(ContentSizeFitterMaxWidth, ContentSizeFitter)
public:
    Ref<RectTransform> rect;
    float maxWidth = -1; // -1 for none

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float lastKnownPrefWidth = 0;
};

// Carries the maximum for objects whose fitter is added later.
class ContentSizeFitterMaxWidthField : public Component {
    COMPONENT(ContentSizeFitterMaxWidthField, Component)
public:
    float maxWidth = -1;
};
