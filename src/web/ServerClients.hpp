#pragma once

#include <string>

#include "engine/Runtime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Base64.hpp"

// The components that talk to servers: one for each address, on an object whose name tells it. `Client` has an
// `ObjectName` to begin that name with, and is made from an address.
template <class Client>
class ServerClients {
 public:
  static std::string NameFor(const std::string& url) {
    return std::string(Client::ObjectName) + ToBase64(AsBytes(url));
  }

  // Searches by the whole name, since a slash in an address is no path.
  static Ref<Client> Find(const std::string& url) {
    for (const Ref<Client>& client : SceneObject::FindAll<Client>(true)) {
      if (client->Name() == NameFor(url)) return client;
    }
    return nullptr;
  }

  // Makes the client on first use. With `keepAcrossScenes` the address is remembered, and an empty one means the last
  // of these. Without any address there is no client.
  static Ref<Client> Get(std::string url, bool keepAcrossScenes) {
    static std::string last;
    if (keepAcrossScenes && url.empty()) url = last;
    if (url.empty()) {
      Log::Warning(std::string(Client::ObjectName) + ": nobody has told the server's address");
      return nullptr;
    }
    if (keepAcrossScenes && url != last) {
      last = url;
      Runtime::AtEnd([] { last.clear(); });
    }
    if (const Ref<Client> known = Find(url)) return known;
    SceneObject& object = SceneObject::Create(NameFor(url));
    if (keepAcrossScenes) object.KeepAcrossScenes();
    auto client = std::make_unique<Client>(url);
    return static_cast<Client&>(object.Add(std::move(client)));
  }
};
