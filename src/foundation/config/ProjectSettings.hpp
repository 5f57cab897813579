#pragma once

#include <cstdint>
#include <string>

namespace Norvik {

// What ties this build to outside services: Host<Norvik::ProjectSettings>(). The app fills it in from its settings.
// Keys are never logged.
struct ProjectSettings {
  ProjectSettings();
  ~ProjectSettings();

  // Stands in the place of an account id and asks the server for a new account.
  std::string accountIdToCreate = "NewAccountNewAccount00";
  // The stored copies of the account id have this name and a number. Developers keep several accounts side by side.
  std::string editorAccountIdKey = "AccountId";
  // Enciphers the first copy of the stored account id. The same for good, or that copy is lost.
  std::string accountStoreKey = "Ss5jS6nb871XT6De86jbU1";
  // The patch lists are enciphered with this key.
  std::string patchListKey = "Ss5jS6nb871XT6De86jbU1";
  // The texts that are built in are enciphered with this key.
  std::string textFileKey = "3fQ0mUe7Lw2ZkTn9RbYc41";
  // Some of the stored values are enciphered with this key.
  std::string preferenceKey = "7uKpX2mQe9Zs4RtV6fBd12";
  // The key with which the store says where the expansion file can be had.
  std::string storePublicKey;
  // The file inside the expansion file whose first line tells which build it belongs to.
  std::string expansionFileGuidName = "guid.txt";
  // This build's id with the platform's games service.
  std::string webClientOAuth2ClientId;
  // Links that open the game begin with this.
  std::string urlScheme = "stormleaapp://";
  std::string dynamicLinkDomain = "https://links.invalid/";
  // Where players find help.
  std::string helpCentre = "https://help.invalid/hc";
  std::string policySite = "https://www.invalid";
  std::string supportMail = "support@golf.invalid";
  std::string reportFormId = "1";
  std::string ZendeskHelpAPPageID = "1";         // how likely what can be won is
  std::string ZendeskProbabilityAPPageID = "2";  // and with what probability
  std::string ballPackagePageId = "3";           // of what is in a package of balls
  std::string tourRoulettePageId = "4";          // and on a lucky wheel
  // Of the service for rewarded videos, and of the one that tells from which advertisement a player came.
  std::string videoAppKey;
  std::string attributionKey;
  bool useAttribution = true;
  // The ids with the network that sells advertisements, on each platform, and which of its interfaces this build is
  // for.
  std::string AdNetworkAppId, iOSAdNetworkAppId;
  std::int32_t AdsPlatform = 1;
  bool UseIOSMobileAds7_24_0_OR_HIGHER = true;
  // For a build that is sold in the second store.
  std::string oneStoreBase64EncodedPublicKey;
  // For a build of the publishing partner. It has its own links, and its own ways to sign in and to send messages.
  bool UseTAVIXSDK = false;
  std::string TAVIXFacebookAppID, TAVIXFacebookScheme, TAVIXPushSenderID;
  std::string TAVIXDynamicLinkDomain, TAVIXDeepLink, AppifyDeepLink, AppifyDeepLinkFilePath;
  std::string attributionLinkDomain;
  // The servers that hand out the maker's own advertisements, and that count what becomes of them.
  std::string adGate = "https://ads.invalid/Gate";
  std::string adTracker = "https://ads.invalid:8443/Gate";
  std::uint64_t largestAdAnswer = 64 * 1024;
  std::string firstScene = "ExpansionFile";  // "Start" in a build without an expansion file
  std::string storePage = "https://store.invalid/golf";
};

}  // namespace Norvik
