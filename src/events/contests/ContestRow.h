#pragma once
#include "ui/lists/MultiViewScrollerController.h"

// A row in the lists of contests: it names its template, and writes itself into a cell of it.
//
//     rows.Add(New<ContestRow>("frontEnd_rbe_task_empty_r44", [](SceneObject& cell) { ... }));
class ContestRow : public MultiViewScrollerData {
public:
    using Fill = Callback<SceneObject&>;

    ContestRow(std::string templateName, Fill fill) : m_template(std::move(templateName))
    {
        DataPopulateCallback = [fill = std::move(fill)](
                                   Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase>, Ref<SceneObject>) { fill(cell->GetObject()); };
    }
    std::string GetPrefabName() const override { return m_template; }

private:
    std::string m_template;
};
