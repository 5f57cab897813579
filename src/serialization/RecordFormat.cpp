/*
 * Writes and reads records through visitors that meet the members one by one. A record travels as
 * an array, where the position is the key, or as a map from names to values. The visitors share
 * the running _key of MemberVisitor, which also turns unused keys into calls of VisitGap.
 */
#include "serialization/RecordFormat.hpp"

namespace format {
namespace {

class Counter final : public MemberVisitor {
 public:
  // Gaps count as well, so this is the highest key plus one.
  int Count() const { return _key; }

 private:
  void Visit(std::string_view, void*, const MemberFormat&) override { ++_key; }
};

class MemberWriter final : public MemberVisitor {
 public:
  MemberWriter(Writer& out, bool named) : _out(out), _named(named) {}

 private:
  void Visit(std::string_view name, void* member, const MemberFormat& format) override {
    if (_named) _out.Text(name);
    format.Write(_out, member);
    // KeysFrom counts the gaps from here: after key 0, a jump to key 3 writes two nils.
    ++_key;
  }
  void VisitGap() override { _out.Nil(); }

  Writer& _out;
  const bool _named;
};

// Members beyond the end of the array become zero.
class MemberReader final : public MemberVisitor {
 public:
  explicit MemberReader(Reader& in) : _in(in), _count(int(in.Array())) {}
  // Passes over elements this record has no member for: with 5 elements and 3 keys, two are
  // skipped. With a shorter array nothing happens.
  void SkipRest() { KeysFrom(_count); }

 private:
  void Visit(std::string_view, void* member, const MemberFormat& format) override {
    _key++ < _count ? format.Read(_in, member) : format.Clear(member);
  }
  void VisitGap() override {
    // KeysFrom advances _key itself, so it must not be done here.
    if (_key < _count) _in.Skip();
  }

  Reader& _in;
  const int _count;
};

class MemberClearer final : public MemberVisitor {
  void Visit(std::string_view, void* member, const MemberFormat& format) override { format.Clear(member); }
};

// Reads one value into the member of that name.
class NamedMemberReader final : public MemberVisitor {
 public:
  NamedMemberReader(Reader& in, std::string_view name) : _in(in), _name(name) {}
  bool Found() const { return _found; }

 private:
  void Visit(std::string_view name, void* member, const MemberFormat& format) override {
    if (name != _name) return;
    format.Read(_in, member);
    _found = true;
  }

  Reader& _in;
  const std::string_view _name;
  bool _found = false;
};

void readByName(Reader& in, const AnyRecord& record) {
  MemberClearer clearer;
  // Members the map doesn't name would otherwise keep their old values.
  record.VisitMembers(record.Record, clearer);
  for (std::uint32_t left = in.Map(); left > 0; --left) {
    // Text would throw on a nil key, so that is taken as an empty name.
    NamedMemberReader member(in, in.TakeNil() ? std::string_view() : in.Text());
    record.VisitMembers(record.Record, member);
    // The value of an unknown name must go, or it would be read as the next key.
    if (!member.Found()) in.Skip();
  }
}

}  // namespace

void write(Writer& out, const AnyRecord& record) {
  // The header comes before the members, so a first walk has to count them.
  Counter counter;
  record.VisitMembers(record.Record, counter);
  const auto count = std::size_t(counter.Count());
  record.KeyedByName ? out.Map(count) : out.Array(count);
  MemberWriter members(out, record.KeyedByName);
  record.VisitMembers(record.Record, members);
}

void read(Reader& in, const AnyRecord& record) {
  if (record.KeyedByName) return readByName(in, record);
  MemberReader members(in);
  record.VisitMembers(record.Record, members);
  members.SkipRest();
}

}  // namespace format
