#include "events/contests/TabManager_R44.h"

#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"

DESCRIBE(TabButton_R44) {}
DESCRIBE(TabManager_R44)
{
    FIELDS(listTabImg, selectedImg, unselectImg)
    OPERATIONS(OnClickTab)
}

void TabManager_R44::OnClickTab(int tab)
{
    SelectTabCallback(tab);
    OnSelectTab(tab);
}

void TabManager_R44::OnSelectTab(int index)
{
    for (int i = 0; i < listTabImg.Count(); ++i) listTabImg[size_t(i)]->SetSprite(i == index ? selectedImg : unselectImg);
}

void TabManager_R44::DisableTab(int index) { Switch(listTabImg[size_t(index)], false); }
