#include "core/InputLock.h"
#include "engine/ui/Button.h"
#include "tests/support/ScreenTest.h"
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

TEST_F(InputLockTest, TutorialsLeaveOneButton)
{
    int presses = 0;
    SceneObject* boxes[3];
    for (int i = 0; i < 3; ++i) {
        boxes[i] = &AddBox("Box", {float(i) * 100, 100, 80, 80});
        boxes[i]->AddComponent<Button>().clicked += [&, i] { presses = presses * 10 + i + 1; };
    }
    boxes[2]->SetTag("PreventLock");
    auto tapAll = [&] {
        presses = 0;
        for (int i = 0; i < 3; ++i) Tap({float(i) * 100 + 40, 140});
        return presses;
    };
    InputLock::LockButtonInput({boxes[1]});
    EXPECT_EQ(tapAll(), 23);
    InputLock::LockButtonInput({boxes[0]});
    EXPECT_EQ(tapAll(), 13);
    InputLock::StopButtonLockInList();
    EXPECT_EQ(tapAll(), 123);
}
