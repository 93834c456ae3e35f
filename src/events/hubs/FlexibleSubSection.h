#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

// Lays the tiles of a section out in columns of the same width.
class FlexibleSubSection : public Component {
    COMPONENT(FlexibleSubSection, Component)
public:
    void SetUp(int numColumns);
    void OnSizeChanged() override; // a window may become wider

    Vector2 defaultSize{587, 200}; // width of a whole row on a phone, height of a tile
    Vector2 spacing{10, 20};

private:
    int m_columns = 0;
};
