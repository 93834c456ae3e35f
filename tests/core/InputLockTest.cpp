#include "core/InputLock.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/ui/Button.h"
#include "tests/support/ScreenTest.h"
#include "tutorial/TutorialController.h"
#include "ui/Touchable.h"

class InputLockTest : public ScreenTest {
public:
    ~InputLockTest() override { InputLock::ForceUnlock(); }
};

TEST_F(InputLockTest, Counts)
{
    for (int i = 0; i < 3; ++i) InputLock::Lock();
    InputLock::Unlock();
    InputLock::Unlock();
    EXPECT_TRUE(InputLock::IsLocked());
    InputLock::mLockInputBypass = true;
    EXPECT_TRUE(InputLock::IsLocked());
    EXPECT_FALSE(InputLock::IsLocked(true));
    InputLock::mLockInputBypass = false;
    for (int i = 0; i < 3; ++i) InputLock::Unlock();
    EXPECT_EQ(InputLock::lockInputCount(), 0);

    InputLock::R26SetHardLock(true);
    InputLock::Unlock();
    EXPECT_EQ(InputLock::lockInputCount(), 1);
    InputLock::R26SetHardLock(false);
    EXPECT_FALSE(InputLock::IsLocked());
    {
        InputLock::Hold lock;
        InputLock::Lock();
        EXPECT_EQ(InputLock::ForceUnlock(), 2);
    }
    EXPECT_EQ(InputLock::lockInputCount(), 0);
}

TEST_F(InputLockTest, ABattleHasItsOwnLocks)
{
    SceneObject::Make("Tutorials").AddComponent<TutorialController>();
    SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::Battle);
    InputLock::isProcessingBattleActionData = true;
    {
        InputLock::Hold ignored;
        InputLock::LockBattle();
        InputLock::Unlock();
        EXPECT_EQ(InputLock::lockInputCount(), 1);
        InputLock::isProcessingBattleActionData = false;
    }
    EXPECT_EQ(InputLock::lockInputCount(), 1) << "a hold that did not count releases nothing";
}

TEST_F(InputLockTest, EachLengthOfALongLockIsReportedOnce)
{
    SceneObject::Make("Lock").AddComponent<InputLock>();
    const auto reportsAfterLock = [&](double seconds) {
        InputLock::Lock();
        Seconds(seconds);
        InputLock::Unlock();
        Frames(1);
        return std::ranges::count_if(Log(), [](const std::string& line) { return line.find("Input lock over") != line.npos; });
    };
    EXPECT_EQ(reportsAfterLock(6), 0);
    EXPECT_EQ(reportsAfterLock(6), 0) << "a break begins the count anew";
    EXPECT_EQ(reportsAfterLock(21), 2);
    EXPECT_EQ(reportsAfterLock(11), 2);
    EXPECT_TRUE(Logged("Input lock over 20s"));
}

TEST_F(InputLockTest, TutorialsLeaveOneButton)
{
    int presses = 0;
    SceneObject* boxes[3];
    for (int i = 0; i < 3; ++i) {
        boxes[i] = &AddBox("Box", {float(i) * 100, 100, 80, 80});
        boxes[i]->AddComponent<Button>().clicked += [&, i] { presses = presses * 10 + i + 1; };
        Add("Reach", {0, 0, 80, 120}, boxes[i]).AddComponent<Touchable>(); // for a finger
    }
    boxes[2]->SetTag("PreventLock");
    auto tapAll = [&](float height = 140) {
        presses = 0;
        for (int i = 0; i < 3; ++i) Tap({float(i) * 100 + 40, height});
        return presses;
    };
    InputLock::LockButtonInput({boxes[1]});
    EXPECT_EQ(tapAll(), 23);
    EXPECT_EQ(tapAll(190), 23) << "also beside it";
    InputLock::LockButtonInput({boxes[0]});
    EXPECT_EQ(tapAll(), 13);
    InputLock::StopButtonLockInList();
    EXPECT_EQ(tapAll(), 123);
}
