#pragma once
#include "ui/lists/ScrollerController.h"

// A row that knows its height.
class FlagRowData : public ScrollerDataBase {
public:
    float height = 0;
};

// A list whose rows say how high they are.
class FlagScrollController : public ScrollerController {
    COMPONENT(FlagScrollController, ScrollerController)
public:
    float GetCellViewSize(RecyclingList& list, int dataIndex) override;
};
