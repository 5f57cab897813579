#pragma once

#include <string>
#include <string_view>

#include "engine/host/Files.hpp"
#include "foundation/FileEx.hpp"
#include "foundation/XXTea.hpp"
#include "serialization/Codec.hpp"

// One object as a data file: its MessagePack form, enciphered when there is a key text. Every error reaches the caller.
namespace G::MessagePack::DataLoader {

template <class T>
T Load(ByteView bytes, std::string_view base62Key) {
  if (base62Key.empty()) return Decode<T>(bytes);
  return Decode<T>(Util::XXTea(base62Key).Decrypt(bytes).OrEmpty());
}

template <class T>
T Load(const std::string& path, std::string_view base62Key) {
  return Load<T>(ReadFile(path), base62Key);
}

// Creates the folder of the file.
template <class T>
void Save(const std::string& path, const T& data, std::string_view base62Key) {
  const Bytes document = Encode(data);
  const std::string folder = Util::FileEx::GetDirectory(path).OrEmpty();
  if (!folder.empty()) std::filesystem::create_directories(folder);
  base62Key.empty() ? WriteFile(path, document) : Util::XXTea(base62Key).EncryptToFile(path, document);
}

}  // namespace G::MessagePack::DataLoader

// Records describe themselves here, so there is nothing to register.
namespace G::MessagePack::DataResolver {
template <class Resolver>
void Register(const Resolver&) {}
}  // namespace G::MessagePack::DataResolver
