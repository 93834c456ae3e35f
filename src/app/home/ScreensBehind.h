#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string_view>

class Canvas;

// Canvases lie over the world. A screen that shows the world hides those of the home and of the screens behind it meanwhile.
class ScreensBehind {
public:
    void Hide(std::string_view screen);
    void Show();

private:
    List<Ref<Canvas>> m_hidden;
};
