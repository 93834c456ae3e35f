#include "events/contests/PageSelectedManager_R44.h"

#include "engine/scene/Instantiate.h"
#include "ui/TemplateParts.h"

DESCRIBE(DotItem_R44) { FIELDS(selectedObj, unSelectedObj) }
DESCRIBE(PageSelectedManager_R44) { FIELDS(dotTemplate, parent) }

void DotItem_R44::SetPageSelected(bool selected)
{
    Switch(selectedObj, selected);
    Switch(unSelectedObj, !selected);
}

void PageSelectedManager_R44::SetPageNumber(int count, int current)
{
    while (listItem.Count() < count) listItem.Add(Instantiate(dotTemplate, parent)->GetComponent<DotItem_R44>());
    for (int i = 0; i < listItem.Count(); ++i) Switch(listItem[size_t(i)], i < count);
    SelectPage(current);
}

void PageSelectedManager_R44::SelectPage(int index)
{
    for (int i = 0; i < listItem.Count(); ++i) listItem[size_t(i)]->SetPageSelected(i == index);
}
