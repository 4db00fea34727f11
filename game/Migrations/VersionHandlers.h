#pragma once
// What saves of older versions need. Runs before the first scene, on the preferences store.

#include "game/Tables/VavezeviDatabase.h"
#include "general/VersionHandler.h"

using Module::General::VersionHandler::IVersionChangeHandler;
using Module::General::VersionHandler::VersionChangeInfo;
using Module::General::VersionHandler::VersionComparer;

/// Moves the player's hearts into the present level table: the same level, and about as far to the next one.
class DropPlayerPetpassScoreProgressionVersionHandler final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return VersionComparer::Greater; }
    void Execute(const VersionChangeInfo& info) override;

    std::string conversionVersion = "1.7.0.0";  // the first with the present table
    VavezeviDatabase::LevelScore oldScores;     // the table before it
    int maxLevel = 27;
    Ref<VavezeviDatabase> vavezeviDatabase;
    FIELDS(conversionVersion, oldScores, maxLevel, vavezeviDatabase)
    void Check(ContentCheck& check) const override;

private:
    int Converted() const;
};

/// The aquarium and its fish were saved elsewhere once.
class ReturnAquariumSavesVersionHandler final : public Asset, public IVersionChangeHandler {
public:
    VersionComparer Comparer() const override { return VersionComparer::Greater; }
    void Execute(const VersionChangeInfo& info) override;
};

/// So were the names that players gave their pets.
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
