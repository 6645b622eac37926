/*
 * Parses a small script and steps past both ends of it.
 */
#include "app/cinematics/Dialog.h"

#include <gtest/gtest.h>

namespace Vantor {

TEST(Dialog, ReadsOneSpeakerALineAndStaysWithinItsLines) {
    DialogAsset asset;
    // Only Mira's and Player's lines become items. The blank line, the one without a colon and the
    // one with a second colon, in 10:30, are dropped.
    asset.DialogText = "Mira: \"Say \"hi\" now\"\r\n\nno colon\nBo: at 10:30\n Player :  Go. ";
    asset.ParseDialogText();
    ASSERT_EQ(asset.Items.size(), 2u);
    Dialog dialog(asset);
    dialog.MoveToPreviousDialog();
    EXPECT_EQ(dialog.Current().Text, "Say \"hi\" now");
    EXPECT_FALSE(dialog.IsCompleted());
    dialog.MoveToNextDialog();
    dialog.MoveToNextDialog();
    EXPECT_EQ(dialog.Current().Name, "Player");
    EXPECT_EQ(dialog.Current().Text, "Go.");
    EXPECT_TRUE(dialog.IsCompleted());
    EXPECT_TRUE(Dialog(DialogAsset()).IsCompleted());
}

} // namespace Vantor
