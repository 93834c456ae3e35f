#pragma once
#include "ui/stack/UIScreen.h"

#include <stdexcept>

// Screens of the headquarters that nobody has made. Without a template's name the stack ignores a push.
class FactionStoreController : public UIScreen {
    COMPONENT(FactionStoreController, UIScreen)
public:
    static constexpr const char* templateName = "";
    void Setup() override { throw std::logic_error("The faction has no store."); }
};

class FactionWarehouseController : public UIScreen {
    COMPONENT(FactionWarehouseController, UIScreen)
public:
    static constexpr const char* templateName = "";
    void Setup() override { throw std::logic_error("The faction has no warehouse."); }
};

class FactionItemPopupController : public UIScreen {
    COMPONENT(FactionItemPopupController, UIScreen)
public:
    static constexpr const char* templateName = "";
    void Setup() override { throw std::logic_error("The faction's items have no popup."); }
};
