#pragma once

#include <string>

#include "engine/Bytes.hpp"
#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"

// Sends texts and files to other devices, by way of a server that developers share. All functions answer later.
class PinewickFtp {
 public:
  // False at once when there is no such server; `done` is then never called.
  static bool Upload(const std::string& name, const Bytes& data, const Callback<bool>& done);
  static bool Send(const std::string& text, const Callback<bool>& done);
  // Fetches the text that anybody has sent last; none when there is none, or no server.
  static void Recv(const Callback<Maybe<std::string>>& take);
  // Throws for a text that isn't Base64.
  static Bytes BytesFromBase64String(std::string_view source);
};

// Sends what is written, fetches what others have sent, and uploads the last swing of a match as a file.
class TransferBoard : public Component {
 public:
  Ref<InputField> text;
  Ref<Button> sendText, receiveText, uploadSwing;
  Ref<Label> result;
  FIELDS(text, sendText, receiveText, uploadSwing, result)

  void OnWake() override;

 private:
  void upload();
  void tell(bool isSent, const std::string& what);
};

// Shows how small a text becomes, and whether it comes back whole.
class TestCompression : public Component {
 public:
  Ref<InputField> textToCompress;
  Ref<Label> size;
  FIELDS(textToCompress, size)

  void OnWake() override;
};
