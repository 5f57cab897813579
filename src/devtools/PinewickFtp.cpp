/*
 * Passes texts and files to other devices through an HTTP server, and runs two boards that try out
 * transfers and compression. Send posts under the fixed name that Recv asks for. A failed upload
 * shows in one of two ways, as a returned false or later through the callback, and TransferBoard
 * reports both.
 */
#include "devtools/PinewickFtp.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/assets/Deflate.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Http.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "sim/SwingInfoEx.hpp"

COMPONENT(TransferBoard)
COMPONENT(TestCompression)

static constexpr const char* Clipboard = "clipboard";

// --- Transfers

bool PinewickFtp::Upload(const std::string& name, const Bytes& data, const Callback<bool>& done) {
  const std::string& server = Host<Norvik::ProjectSettings>().transferServer;
  // Without a server done is not called, so the caller has to act on the false itself.
  if (server.empty()) return false;
  HttpRequest request;
  request.Method = HttpMethod::Post;
  // The name is joined on as it is, so the setting must bring along whatever separates the two.
  request.Url = server + name;
  request.ContentType = "application/octet-stream";
  request.Body = data;
  request.TimeOut = TimeSpan::FromSeconds(10);
  Host<Http>().Send(std::move(request), [done](const HttpAnswer& answer) { done(answer.IsSuccess()); });
  return true;
}

bool PinewickFtp::Send(const std::string& text, const Callback<bool>& done) {
  const ByteView bytes = AsBytes(text);
  return Upload(Clipboard, Bytes(bytes.begin(), bytes.end()), done);
}

void PinewickFtp::Recv(const Callback<Maybe<std::string>>& take) {
  const std::string& server = Host<Norvik::ProjectSettings>().transferServer;
  // Unlike Upload, this answers through the callback here too. No value means no server or a
  // failed request; an empty text means that the server answered with nothing.
  if (server.empty()) return take({});
  HttpRequest request;
  request.Url = server + Clipboard;
  request.TimeOut = TimeSpan::FromSeconds(10);
  Host<Http>().Send(std::move(request), [take](const HttpAnswer& answer) {
    take(answer.IsSuccess() ? Maybe<std::string>(std::string(AsText(answer.Body))) : std::nullopt);
  });
}

Bytes PinewickFtp::BytesFromBase64String(std::string_view source) { return FromBase64(source); }

void TransferBoard::OnWake() {
  Listen(sendText->Clicked, [this] {
    // The answer may come when the board is gone, so the callback holds a Ref and checks it before
    // use.
    const auto done = [self = Ref(*this)](bool isSent) {
      if (self) self->tell(isSent, "The text");
    };
    if (!PinewickFtp::Send(text->Text(), done)) tell(false, "The text");
  });
  Listen(receiveText->Clicked, [this] {
    PinewickFtp::Recv([self = Ref(*this)](const Maybe<std::string>& received) {
      if (self) self->result->SetText(received ? *received : "Nobody has sent anything.");
    });
  });
  Listen(uploadSwing->Clicked, &TransferBoard::upload);
}

void TransferBoard::tell(bool isSent, const std::string& what) {
  result->SetText(what + (isSent ? " was sent." : " could not be sent."));
}

void TransferBoard::upload() {
  const Ref<golf::Simulator> simulator = TheView();
  if (!simulator) return result->SetText("There is no swing outside a match.");
  const PinewickRTNetClass::SwingInfo& swing = simulator->CurrentSwing();
  const auto done = [self = Ref(*this)](bool isSent) {
    if (self) self->tell(isSent, "swing.bin");
  };
  // The swing is encoded before Upload returns, so a later shot doesn't change what is sent.
  if (!PinewickFtp::Upload("swing.bin", Encode(swing), done)) tell(false, "swing.bin");
}

// --- Compression

void TestCompression::OnWake() {
  Listen(textToCompress->Changed, [this](const std::string& text) {
    // Both steps must name the same format. A short text can grow, since ZLib puts a header and a
    // checksum around the data.
    const Bytes small = Deflate(AsBytes(text), DeflateFormat::ZLib);
    const Bytes back = Inflate(small, DeflateFormat::ZLib);
    const bool isWhole = AsText(back) == text;
    size->SetText(
        FormatText("{0} bytes become {1}{2}", text.size(), small.size(), isWhole ? "." : " and are damaged!"));
  });
}
