#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/input/Press.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/support/Picture.h"
#include "tests/support/ScreenTest.h"

#include <fstream>
#include <sstream>

class NamedRows : public Component, public RecyclingListSource {
    COMPONENT(NamedRows, Component)
public:
    int GetNumberOfCells(RecyclingList&) override { return 200; }
    float GetCellViewSize(RecyclingList&, int) override { return 44; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int row, int) override
    {
        Ref<RecyclingCell> cell = list.GetCell(cellTemplate);
        cell->GetComponentBelow<Text>()->SetText("Row " + std::to_string(row + 1));
        return cell;
    }
    Ref<RecyclingCell> cellTemplate;
};
DESCRIBE(NamedRows) {}

// One screen with every control, from a template. Set SCREENSHOTS to a folder to look at it.
class ControlsPictureTest : public ScreenTest {
public:
    ControlsPictureTest()
    {
        std::stringstream text;
        text << std::ifstream("tests/content/Controls.json").rdbuf();
        source = Template::Read(Json::Parse(text.str()), "Controls.json");
        screen = Instantiate(source);
        Ref<RecyclingList> list = screen->GetComponentBelow<RecyclingList>();
        NamedRows& rows = screen->AddComponent<NamedRows>();
        rows.cellTemplate = FindChild(*screen, "Row")->GetComponent<RecyclingCell>();
        rows.cellTemplate->GetObject().SetActive(false);
        list->source = &rows;
        Frames(2);
        list->Reload();
        Frames(2);
    }
    ~ControlsPictureTest() override
    {
        DestroyNow(screen);
        DestroyNow(source);
    }

    Ref<SceneObject> source, screen;
};

TEST_F(ControlsPictureTest, EveryControlAnswersToAFinger)
{
    Press("Toggles/Hard");
    EXPECT_TRUE(FindChild(*screen, "Column/Toggles/Hard")->GetComponent<Toggle>()->IsOn());
    EXPECT_FALSE(FindChild(*screen, "Column/Toggles/Normal")->GetComponent<Toggle>()->IsOn());

    Rect list = PlaceOf(*FindChild(*screen, "Column/List"));
    Drag({list.x + 50, list.y + 20}, {list.x + 50, list.Top() + 100});
    Seconds(2);
    EXPECT_GT(screen->GetComponentBelow<RecyclingList>()->GetScrollPosition(), 100);

    Press("Fields/Secret");
    Input::Type("secret");
    Frames(1);
    Press("Fields/Name");
    Input::Type("Jörg 雷神");
    Frames(3);
    EXPECT_EQ(FindChild(*screen, "Column/Fields/Name")->GetComponent<InputField>()->GetText(), "Jörg 雷神");

    Input::TouchDown(0, PlaceOf(*FindChild(*screen, "Column/Buttons/Hold")).Center());
    Seconds(0.3);
    KeepPicture("Controls");
    Input::TouchUp(0, {});
    Frames(2);

    Press("Column/Language");
    Frames(2);
    EXPECT_TRUE(screen->GetComponentBelow<DropDown>()->IsOpen());
    KeepPicture("ControlsOpen");
}
