/*
 * Declares the window in which a developer picks what a test zone spawns, and the data that goes
 * in and out of it. Each page has its own InitSpawnData, which travels as std::any, and answers
 * with its own alternative of DebugSpawnValues. The data's type thus picks the page, and the
 * alternative tells a controller whether the choice is meant for it. Apart from levels and
 * upgrades, choices are positions in the lists passed in, so whoever fills a page must be able to
 * map those positions back.
 */
#pragma once

#include "devtools/test_scene/UIDebugGridWidget.h"
#include "ui/developer/UIDebugValueWidgets.h"
#include "ui/root/UIElement.h"

#include <any>
#include <variant>

namespace Vantor {

struct DebugEnemySpawnData {
    int EnemyTypeIndex = 0, Level = 0;
    // Ascending positions in EnemyModifiers; empty if none was picked.
    std::vector<int> ModifiersIndexes;
};

struct DebugBattleAreaSpawnData {
    int LayoutIndex = 0, Level = 0;
};

struct DebugWeaponSpawnData {
    // RarityIndex is cast straight to Rarity, so the rarity buttons must follow the enum.
    int WeaponTypeIndex = 0, Level = 0, UpgradeLevel = 0, RarityIndex = 0;
};

using DebugSpawnValues = std::variant<DebugEnemySpawnData, DebugBattleAreaSpawnData, DebugWeaponSpawnData>;

// A page of the spawn window. Each kind accepts only its own InitSpawnData.
class UIDebugSpawnPageDefault : public Component {
public:
    // Returns false and changes nothing if the data is of another page's type. onUpdate is called
    // when a new choice should refresh the page; the bandit and area pages ignore it.
    virtual bool TryInit(const std::any& initData, std::function<void()> onUpdate) = 0;
    // Throws InvalidOperation if a grid that needs one choice has none.
    virtual DebugSpawnValues GetSelectedValues() const = 0;

    static void Describe(Describer<UIDebugSpawnPageDefault>& type) {
        type.Fields<&UIDebugSpawnPageDefault::_title, &UIDebugSpawnPageDefault::_levelWidget>();
    }

protected:
    void InitHead(std::string_view title, int level, int minLevel, int maxLevel);

    // A negative number counts as 0, so -3 gives 0.
    int Level() const { return std::max(int(_levelWidget->Data()), 0); }

private:
    Ref<Label> _title;
    Ref<UIDebugNumberWidget> _levelWidget;
};

class UIDebugBanditPage final : public UIDebugSpawnPageDefault {
public:
    struct InitSpawnData {
        std::string Title;
        std::vector<std::string> EnemyTypes{};
        int Level = 0, MaxLevel = 0;
        std::vector<std::string> EnemyModifiers{};
        // One press too many drops the oldest choice. The grid treats a limit of 0 as 1.
        int MaxModifiers = 0;
    };

    bool TryInit(const std::any& initData, std::function<void()> onUpdate) override;
    DebugSpawnValues GetSelectedValues() const override;

    static void Describe(Describer<UIDebugBanditPage>& type) {
        type.Base<UIDebugSpawnPageDefault>().Fields<&UIDebugBanditPage::_enemyTypeGrid, &UIDebugBanditPage::_enemyModifiers>();
    }

private:
    Ref<UIDebugGridWidget> _enemyTypeGrid, _enemyModifiers;
};

class UIDebugSpawnAreaPage final : public UIDebugSpawnPageDefault {
public:
    struct InitSpawnData {
        std::string Title;
        std::vector<std::string> SpawnLayers{};
        int Level = 0, MaxLevel = 0;
    };

    bool TryInit(const std::any& initData, std::function<void()> onUpdate) override;
    DebugSpawnValues GetSelectedValues() const override;

    static void Describe(Describer<UIDebugSpawnAreaPage>& type) {
        type.Base<UIDebugSpawnPageDefault>().Fields<&UIDebugSpawnAreaPage::_enemyLayers>();
    }

private:
    Ref<UIDebugGridWidget> _enemyLayers;
};

class UIDebugWeaponPage final : public UIDebugSpawnPageDefault {
public:
    struct InitSpawnData {
        std::string Title;
        std::vector<std::string> WeaponTypes{};
        int SelectedWeaponType = 0; // negative: none
        int MinLevel = 0, MaxLevel = 0, SelectedLevel = 0, MinUpgrade = 0, MaxUpgrade = 0, SelectedUpgrade = 0;
        std::vector<std::string> RarityTypes{};
        int SelectedRarity = 0;
        // Without a value all rarities are shown; an empty list hides them all.
        std::optional<std::vector<int>> AvailableRarityIndexes{};
        // Null hides the icon, its border and its gradient.
        std::shared_ptr<const Sprite> WeaponIcon{};
        std::string WeaponName{};
        Color BackGroundColor{};
    };

    bool TryInit(const std::any& initData, std::function<void()> onUpdate) override;
    DebugSpawnValues GetSelectedValues() const override;

    void OnPrepared() override;

    static void Describe(Describer<UIDebugWeaponPage>& type) {
        using Page = UIDebugWeaponPage;
        type.Base<UIDebugSpawnPageDefault>()
            .Fields<&Page::_weaponTypes, &Page::_rarityTypes, &Page::_upgradeWidget, &Page::_weaponBorder, &Page::_weaponGradient,
                &Page::_weaponIcon, &Page::_weaponName>();
    }

private:
    void OnWeaponUpdated() const;

    Ref<UIDebugGridWidget> _weaponTypes, _rarityTypes;
    Ref<UIDebugNumberWidget> _upgradeWidget;
    Ref<Image> _weaponBorder, _weaponGradient, _weaponIcon;
    Ref<Label> _weaponName;
    // Replaced by each TryInit that accepts its data, even while it is being called.
    std::function<void()> _onUpdate;
};

// Lets a developer choose what to spawn in a zone of the test level. The zones' controllers fill, show and hide it.
class UIDebugSpawnWindow final : public UIElement {
public:
    // OnSpawn only reports the press; its listeners read the values and hide the window. OnClose
    // is raised before the window hides itself.
    Event<> OnSpawn, OnClose;

    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    void SetInitData(const std::any& initData, const std::function<void()>& onUpdate = {}); // shows the page that accepts it
    DebugSpawnValues GetSpawnValues() const; // throws InvalidOperation before SetInitData

    void OnCreated() override;

    static void Describe(Describer<UIDebugSpawnWindow>& type) {
        type.Fields<&UIDebugSpawnWindow::_spawnEnemyPage, &UIDebugSpawnWindow::_spawnButton, &UIDebugSpawnWindow::_closeButton>();
    }

private:
    std::vector<Ref<UIDebugSpawnPageDefault>> _spawnEnemyPage;
    Ref<Button> _spawnButton, _closeButton;
    // Empty until a page first accepts data.
    Ref<UIDebugSpawnPageDefault> _currentSpawnPage;
};

} // namespace Vantor
