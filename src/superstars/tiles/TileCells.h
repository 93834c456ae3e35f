#pragma once
#include "superstars/Forward.h"
#include "ui/lists/ScrollerController.h"

// The row of a superstar in a plain list.
class WrestlerTileCell : public ScrollerDataBase {
public:
    Ptr<WrestlerItem> wrester;
    std::string GachaIDToJump;
};

// The row of a poster.
class PosterTileCell : public ScrollerDataBase {
public:
    Ptr<PosterData> poster;
    bool Selected = false;
};
