#pragma once
#include <string_view>

// Named levels at which canvases and renderers are drawn, whatever their distance.
struct SortingLayer {
    static constexpr std::string_view kNames[] = {"Default", "UI", "UI Menus"}; // the front-most last

    static constexpr int Place(std::string_view name)
    {
        for (int i = 0; i < int(std::size(kNames)); i++)
            if (kNames[i] == name) return i;
        return 0;
    }
};
