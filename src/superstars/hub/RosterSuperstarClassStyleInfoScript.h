#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// Explains a superstar's class and style, and which class it beats and fears. Pushed with the superstar as "wrestler".
class RosterSuperstarClassStyleInfoScript : public UIScreen {
    COMPONENT(RosterSuperstarClassStyleInfoScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    struct Rival { // parts that show the class on one side
        const Ref<Image>& icon;
        const Ref<Text>&name, &style;
    };
    void Show(const Rival& rival, const std::string& classID, SuperstarStyleType style);

    Ref<Image> ClassIcon, StyleIcon, StrongAgainstIcon, WeakAgainstIcon;
    Ref<Text> UserClassnameText, UserStyleNameText, StrongClassNameText, StrongStyleNameText, WeakClassNameText, WeakStyleNameText,
        ClassDescText, StyleDescText;
};
