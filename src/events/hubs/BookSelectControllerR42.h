#pragma once
#include "events/hubs/CareerTourItemBase.h"
#include "ui/stack/UIScreen.h"

class BookSelectItemR42;

// The books of the campaign, for who wants to go on in another one.
class BookSelectControllerR42 : public UIScreen {
    COMPONENT(BookSelectControllerR42, UIScreen)
public:
    static List<Ptr<ChapterData>> Books(); // the first chapter of each

    void Setup() override;
    void OnFocus() override;

    Ref<SceneObject> tourPrefab, content;

private:
    List<Ref<BookSelectItemR42>> m_books;
};

class BookSelectItemR42 : public CareerTourItemBase {
    COMPONENT(BookSelectItemR42, CareerTourItemBase)
public:
    void OnTap() override;

protected:
    bool HasBadge() override;
};
