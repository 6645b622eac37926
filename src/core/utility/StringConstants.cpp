/*
 * Looks up a shared UI text by the name of its constant. Find hands its list of constants to
 * FindAmong as template arguments, so the names are compared without a table built at run time.
 */
#include "core/utility/StringConstants.h"

#include "platform/data/Type.h"

namespace Vantor {

// The fold compares the name with the key of each constant in turn and does not stop at a match.
// "Skip" gives "SKIP"; a name that matches none leaves the view empty.
template <const std::string_view*... texts> static std::string_view FindAmong(std::string_view name) {
    std::string_view found;
    ((Platform::KeyOf<texts>() == name ? found = *texts : found), ...);
    return found;
}

std::string_view StringConstants::Find(std::string_view name) {
    using Texts = StringConstants;
    // A constant missing from this list is reported as unknown.
    return FindAmong<&Texts::Smuggle, &Texts::TransferGoods, &Texts::Completed, &Texts::Skip, &Texts::Lvl, &Texts::LvlSized,
        &Texts::ChanceSized, &Texts::ChanceGreenSized, &Texts::Level, &Texts::MoreMoney, &Texts::MoreTokens, &Texts::MoreClips,
        &Texts::CollectWeapon, &Texts::BuyNewClothes, &Texts::UnlockRespect, &Texts::ReachRespect, &Texts::GainRespect, &Texts::ItemsLooted,
        &Texts::WelcomeTo, &Texts::KickOut, &Texts::RedGang, &Texts::BuildUp, &Texts::YourBusiness, &Texts::YourHome, &Texts::New,
        &Texts::BecomeCityBoss, &Texts::EquipNewWeapon, &Texts::GoHome, &Texts::JobEventFailed, &Texts::UnlockNewHomeRoom,
        &Texts::Reloading, &Texts::INeed, &Texts::Respect, &Texts::Boss, &Texts::PlayerNameTag, &Texts::PlayerName, &Texts::RobAtm,
        &Texts::PlayerId, &Texts::SelectBusiness, &Texts::SelectBusinessTutorial, &Texts::SprayStuff, &Texts::NotEnoughResource,
        &Texts::AdIn, &Texts::Free, &Texts::GetTheChest, &Texts::ChapterPreText, &Texts::FailHitMessageFormat, &Texts::BonusHitFormat,
        &Texts::RewardPileNavigationLayer, &Texts::InventoryIsFull>(name);
}

} // namespace Vantor
