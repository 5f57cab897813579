#pragma once

#include <string>

namespace Norvik {

// What ties this build to outside services: Host<Norvik::ProjectSettings>(). The app fills it in from its settings.
struct ProjectSettings {
  // Stands in the place of an account id and asks the server for a new account.
  std::string accountIdToCreate = "NewAccountNewAccount00";
  // Enciphers the first copy of the stored account id; never log it. The same for good, or that copy is lost. Without
  // it the copies that the device itself can read have to do.
  std::string accountStoreKey;
  // Patch lists are enciphered with it.
  std::string patchListKey = "Ss5jS6nb871XT6De86jbU1";
  // With it the store says where the expansion file can be had.
  std::string storePublicKey;
  // The file inside the expansion file whose first line tells which build it belongs to.
  std::string expansionFileGuidName = "guid.txt";
};

}  // namespace Norvik
