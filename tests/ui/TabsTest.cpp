/*
 * Checks how a tab manager opens, refuses and switches pages, with two small pages and an owner
 * that can forbid one of them. The owner supplies the data a page is filled with and counts the
 * changes reported to it. The fixture prepares everything on an inactive object, and Begin wakes
 * it, so settings made before Begin are in place when the first tab opens.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/ui/StackTest.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/IUITabController.h"
#include "ui/stack/UITabManager.h"
#include "ui/stack/UITabScreen.h"
#include "ui/text/ZQXText.h"

class PageOne : public UITabScreen {
    COMPONENT(PageOne, UITabScreen)
public:
    // Keeps what arrived: the number, -1 if there was no info, or still 0 if the page was never
    // filled.
    void Populate(Ptr<ScreenInfo> info) override { given = info ? info->TryGet<int>("number") : -1; }
    int given = 0;
};
class PageTwo : public UITabScreen {
    COMPONENT(PageTwo, UITabScreen)
};
DESCRIBE(PageOne) {}
DESCRIBE(PageTwo) {}

class TabsOwner : public Component, public IUITabController {
    COMPONENT(TabsOwner, Component)
public:
    // Refuses one page by name, which a test can change while the tabs are running.
    bool CanTabBeOpened(const std::string& name) override { return name != forbidden; }
    Ptr<ScreenInfo> GetScreenInfo(const std::string&) override { return New<ScreenInfo>(ScreenInfo{{"number", 7}}); }
    void OnTabChanged() override { changes++; }
    std::string forbidden;
    int changes = 0;
};
DESCRIBE(TabsOwner) {}

class TabsTest : public StackTest {
public:
    TabsTest()
    {
        SceneObject& object = SceneObject::MakeUI("Tabs");
        owner = &object.AddComponent<TabsOwner>();
        // Must come before the manager is added, which would otherwise wake up without its tabs,
        // button strip and data provider.
        object.SetActive(false);
        tabs = &object.AddComponent<UITabManager>();
        for (const char* name : {"PageOne", "PageTwo"}) {
            UITemplates::Register(name, name);
            tabs->tabs.Add(
                UITabManager::TabConfig{.tabInstanceName = std::string("To") + name, .tabLocString = name, .tabScreenTemplateName = name});
        }
        tabs->dynamicallyGenerateTabButtons = true;
        tabs->tabLayoutGroup = &SceneObject::MakeUI("Strip", &object);
        tabs->SetDataProvider(owner);
    }
    void Begin()
    {
        tabs->GetObject().SetActive(true);
        Seconds(0.5);
    }
    Ref<TabsOwner> owner;
    Ref<UITabManager> tabs;
};

TEST_F(TabsTest, PagesComeAndGo)
{
    tabs->SetStackCount(1, 5, true); // before the button is there
    Begin();
    EXPECT_EQ(tabs->activeTabTemplateName(), "PageOne");
    EXPECT_EQ(As<PageOne>(tabs->activeTabScreen())->given, 7);
    ASSERT_EQ(tabs->listTabObjects.Count(), 2);
    Ref<GenericTabButtonScript> second = tabs->tabs[1].genericTabButtonScript;
    EXPECT_EQ(second->Val_ButtonName->GetText(), "PageTwo");
    // The stack count was set before the button existed, so the manager must have kept it until
    // then.
    EXPECT_TRUE(second->m_StackRoot_R51->IsActive());

    owner->forbidden = "PageTwo";
    // The owner refuses, so the first page has to be there still after the wait.
    second->OnClickTabButton();
    Seconds(0.5);
    EXPECT_TRUE(tabs->GetUITabScreen("PageOne"));
    owner->forbidden = "";
    Ref<UITabScreen> first = tabs->activeTabScreen();
    second->OnClickTabButton();
    second->OnClickTabButton(); // nothing while the page leaves
    Seconds(0.5);
    EXPECT_TRUE(As<PageTwo>(tabs->activeTabScreen()));
    EXPECT_FALSE(first);
    // One change for the first page and one for the second; the refused click and the click during
    // the switch add none.
    EXPECT_EQ(owner->changes, 2);

    // Clicking the open tab leaves it on. Only with allowNoTabOn does the same click close it, and
    // the index becomes -1.
    tabs->OnClickTab("PageTwo");
    Seconds(0.5);
    EXPECT_EQ(tabs->GetOnTab(), 1);
    tabs->allowNoTabOn = true;
    tabs->OnClickTab("PageTwo");
    Seconds(0.5);
    EXPECT_EQ(tabs->GetOnTab(), -1);
}

TEST_F(TabsTest, LocksAndSwitches)
{
    tabs->tabSwitchingMethod = UITabManager::TabSwitchingMethod::persistentEvent;
    tabs->SetDefaultOnTab(1);
    std::string switched;
    // Connected before Begin, so that the opening of the default tab is heard as well.
    tabs->OnTabSwitched += [&](int index) { switched += std::to_string(index); };
    Begin();
    EXPECT_EQ(switched, "1");
    tabs->SetEnableTab(0, false);
    tabs->OnClickTab(0);
    // Enabled again before it is locked, so that the lock alone has to stop the next click.
    tabs->SetEnableTab(0, true);
    tabs->SetLockedTab(0, true, "");
    tabs->OnClickTab(0);
    EXPECT_EQ(switched, "1");
    tabs->SetLockedTab(0, false, "");
    tabs->OnClickTab(0);
    // The tab is already on, and 7 is no tab: neither click may add to the "10".
    tabs->OnClickTab(0);
    tabs->OnClickTab(7);
    EXPECT_EQ(switched, "10");

    // Finds the method by its name, and the whole number selects the tab by index rather than by
    // template name.
    BoundCall{.target = tabs, .operation = "OnClickTab", .argument = {1}}.Run(); // as a button of a template does
    EXPECT_EQ(switched, "101");

    GenericTabButtonScript& button = *tabs->tabs[0].genericTabButtonScript;
    button.ChangeButtonText("x", "<", ">");
    // Here "null" keeps the "<" from the call before, while the empty ending replaces the ">".
    button.ChangeButtonText("y", "null", "");
    EXPECT_EQ(button.Val_ButtonName->GetText(), "<y");
}
