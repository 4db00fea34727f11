#pragma once
// Conversions of saved games of older versions. They run before the first scene is loaded and work directly on
// `Preferences`.

#include "game/Tables/VavezeviDatabase.h"
#include "general/VersionHandler.h"

using Module::General::VersionHandler::IVersionChangeHandler;
using Module::General::VersionHandler::VersionChangeInfo;
using Module::General::VersionHandler::VersionComparer;

/// Converts the player's hearts to the present table of levels, so that the player has the same level and is about as
/// close to the next one.
class DropPlayerPetpassScoreProgressionVersionHandler final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return VersionComparer::Greater; }
    void Execute(const VersionChangeInfo& info) override;

    std::string conversionVersion = "1.7.0.0";  // the first version with the present table
    VavezeviDatabase::LevelScore oldScores;     // the table before it
    int maxLevel = 27;
    Ref<VavezeviDatabase> vavezeviDatabase;
    FIELDS(conversionVersion, oldScores, maxLevel, vavezeviDatabase)
    void Check(ContentCheck& check) const override;

private:
    int Converted() const;
};

/// Older versions have saved the aquarium and its fish under other keys.
class ReturnAquariumSavesVersionHandler final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return VersionComparer::Greater; }
    void Execute(const VersionChangeInfo& info) override;
};

/// Older versions have saved the names of pets under other keys.
class ReturnPetsNamesVersionHandler final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return VersionComparer::Greater; }
    void Execute(const VersionChangeInfo& info) override;

    std::string conversionVersion = "1.7.2.0";
    std::string oldNameKey = "CatName", newNameKey = "name_pet";  // these + pet id
    std::string defaultCatsId = "name_cat";                       // this + number
    std::string shopCat1Id = "shop_cat1_terror", shopCat2Id = "shop_cat2_mummy", shopCat3Id = "shop_cat3_zombie";
    FIELDS(conversionVersion, oldNameKey, newNameKey, defaultCatsId, shopCat1Id, shopCat2Id, shopCat3Id)

private:
    void RebasePetName(const std::string& petId) const;
};
