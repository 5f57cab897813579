/*
 * Reads files that are built into the program or a shared library as ELF sections. The
 * constructors settle which binary that is, and GetData opens it on each call and searches its
 * section headers. GetText, GetStream and GetLines build on one another from there; what isn't
 * found comes out as an empty Maybe or a failed stream.
 */
#include "toolbox/AssemblyEx.hpp"

#include <dlfcn.h>
#include <elf.h>
#include <link.h>

#include <algorithm>
#include <fstream>

namespace G::Util {

namespace {

template <class T>
bool readAt(std::istream& file, std::uint64_t place, T& into) {
  return bool(file.seekg(std::streamoff(place)).read(reinterpret_cast<char*>(&into), sizeof(T)));
}

// The linker's name of what the runtime knows of a type.
std::string symbolOf(std::string_view typeName) {
  // Follows the Itanium C++ ABI: G::Util::AssemblyEx becomes _ZTIN1G4Util10AssemblyExE. std is
  // written St and doesn't count as a level, so std::type_info becomes _ZTISt9type_info, without N
  // and E.
  std::string path;
  int names = 0;
  for (; !typeName.empty(); ++names) {
    const std::string_view name = typeName.substr(0, typeName.find("::"));
    const bool isStandard = names == 0 && name == "std";
    path += isStandard ? "St" : std::to_string(name.size()) + std::string(name);
    names -= int(isStandard);
    typeName.remove_prefix(std::min(name.size() + 2, typeName.size()));
  }
  return names > 1 ? "_ZTIN" + path + "E" : "_ZTI" + path;
}

std::filesystem::path program() { return std::filesystem::read_symlink("/proc/self/exe"); }

// The file that was loaded to this address. The program itself has no name there.
std::filesystem::path fileAt(const void* address) {
  Dl_info info;
  link_map* loaded = nullptr;
  const bool isKnown =
      address != nullptr && dladdr1(address, &info, reinterpret_cast<void**>(&loaded), RTLD_DL_LINKMAP) != 0;
  // An unknown address, or the null of a dlsym that found nothing, leads to the program's own file
  // as well.
  return isKnown && loaded != nullptr && *loaded->l_name != 0 ? loaded->l_name : program();
}

}  // namespace

AssemblyEx::AssemblyEx() : _file(program()) {}
AssemblyEx::AssemblyEx(const std::type_info& type) : _file(fileAt(&type)) {}
AssemblyEx::AssemblyEx(std::string_view typeName) : _file(fileAt(dlsym(RTLD_DEFAULT, symbolOf(typeName).c_str()))) {}

std::string AssemblyEx::Name() const {
  const std::string name = _file.filename().string();
  // Cuts at the first dot: libgame.so.1 gives libgame, which the names of its sections must begin
  // with.
  return name.substr(0, name.find('.'));
}

// Each file is a section that bears the module's name and its own.
Maybe<Bytes> AssemblyEx::GetData(std::string_view resourceName) const {
  std::ifstream file(_file, std::ios::binary);
  Elf64_Ehdr head;
  // section counts in steps of this struct, so a file with entries of another size is turned down.
  if (!readAt(file, 0, head) || head.e_shentsize != sizeof(Elf64_Shdr)) return {};
  const auto section = [&](std::size_t index, Elf64_Shdr& found) {
    return readAt(file, head.e_shoff + index * sizeof(Elf64_Shdr), found);
  };
  Elf64_Shdr names, one;
  if (!section(head.e_shstrndx, names)) return {};
  const std::string wanted = Name() + "." + std::string(resourceName);
  for (std::size_t i = 0; i < head.e_shnum && section(i, one); ++i) {
    std::string name;
    // sh_name is an offset into the table of names, where each name ends with a zero byte.
    file.seekg(std::streamoff(names.sh_offset + one.sh_name));
    if (!std::getline(file, name, '\0') || name != wanted) continue;
    std::string data(one.sh_size, 0);
    file.seekg(std::streamoff(one.sh_offset)).read(data.data(), std::streamsize(data.size()));
    // A section that can't be read in full gives nothing rather than a part.
    return file ? Bytes(std::string_view(data)) : Maybe<Bytes>();
  }
  return {};
}

Maybe<std::string> AssemblyEx::GetText(std::string_view resourceName) const {
  const Maybe<Bytes> data = GetData(resourceName);
  return data ? std::string(AsText(*data)) : Maybe<std::string>();
}

Maybe<std::vector<std::string>> AssemblyEx::GetLines(std::string_view resourceName) const {
  std::istringstream text = GetStream(resourceName);
  if (!text) return {};
  std::vector<std::string> lines;
  for (std::string line; std::getline(text, line);) lines.push_back(line.substr(0, line.find('\r')));
  return lines;
}

std::istringstream AssemblyEx::GetStream(std::string_view resourceName) const {
  const Maybe<std::string> text = GetText(resourceName);
  std::istringstream stream(text.OrEmpty());
  // Marks a missing file, which GetLines would otherwise take for an empty one.
  if (!text) stream.setstate(std::ios::failbit);
  return stream;
}

}  // namespace G::Util
