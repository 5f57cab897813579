/*
 * Builds objects from component kinds and from outlines that somebody has drawn. Templates::Find
 * makes a template on the shelf at its first use: MakeBlank adds the registered component and
 * gives its empty references parts of their own, then Drawing applies the lines of the ".template"
 * resource on top. BuildScene sends a scene file through the same Drawing. AnyTemplate::object
 * chooses between a given path, a registered template and a blank. The maps of registered, made
 * and blank templates are shared by all of this.
 */
#include "engine/Template.hpp"

#include <algorithm>
#include <map>

#include "engine/Outline.hpp"
#include "engine/Runtime.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"

namespace {

constexpr std::string_view root = "UI/Prefab/";

// The long and the short form of a path must lead to the same entry: "UI/Prefab/Shop/Row" and
// "Shop/Row" both become "Shop/Row". The root is put back when the resource is loaded.
std::string_view shortPath(std::string_view path) {
  if (path.starts_with(root)) path.remove_prefix(root.size());
  return path;
}

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is the name.
std::string_view nameOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// The components at the root of registered templates, by path.
std::map<std::string, const ComponentKind*, std::less<>>& registered() {
  // Local to the function, so it exists at the first call, even if that comes from the initializer
  // of a global in another source file.
  static std::map<std::string, const ComponentKind*, std::less<>> all;
  return all;
}

// The first template of a component; empty when it is the root of none.
std::string_view pathOf(std::string_view kind) {
  // The map is sorted, so the first is the one whose path sorts lowest, not the one registered
  // earliest. The view that is returned points into the key, which stays, as nothing is taken out
  // of this map.
  for (const auto& [path, one] : registered()) {
    if (one->Name == kind) return path;
  }
  return {};
}

std::map<std::string, Ref<SceneObject>, std::less<>> made;         // by path
std::map<std::string_view, Ref<SceneObject>, std::less<>> blanks;  // by kind, of those that are the root of no template

// --- Blanks

bool refers(const Member& member) {
  // Looks into nested records and lists too, so a reference at any depth counts.
  if (member.Type->Reference) return true;
  if (!member.Type->Parts) return false;
  const std::vector<Member> parts = member.Type->Parts(member.Data);
  return std::any_of(parts.begin(), parts.end(), refers);
}

// Only a component that refers to others can close a circle; a label above is not the label that is asked for.
Component* findAbove(SceneObject* object, const ComponentKind& kind) {
  // The search begins at the object itself and goes up to the root. If A refers to B and B to A,
  // the B made below A gets the A above it, instead of a new A with a new B without end.
  for (; object != nullptr; object = object->Parent()) {
    for (const auto& component : object->Components()) {
      if (component->IsDestroyed() || !kind.Matches(*component)) continue;
      const std::vector<Member> members = kind.Members(*component);
      if (std::any_of(members.begin(), members.end(), refers)) return component.get();
    }
  }
  return nullptr;
}

// The template of a component, if somebody has drawn it.
Ref<SceneObject> findDrawn(const ComponentKind& kind) {
  // Loading serves only to learn whether there is a file. A registered path without one answers
  // nullptr, and makePart goes on to a blank.
  const std::string_view path = pathOf(kind.Name);
  const bool isDrawn =
      !path.empty() && Host<Assets>().LoadResource(std::string(root) + std::string(path), ".template").HasValue();
  return isDrawn ? Templates::Find(path) : nullptr;
}

Living* makePart(SceneObject& owner, std::string_view type, const std::string& name) {
  // The order is the rule here: a plain child object, the running instance of the kind, a fitting
  // component above, a copy of the drawn template, and last a blank. Only the child, the copy and
  // the blank are new objects below the owner; the others are shared.
  if (type == "SceneObject") return &SceneObject::Create(name, &owner);
  const ComponentKind* kind = ComponentKind::Find(type);
  if (kind == nullptr) {
    Log::Error(owner.Name() + "." + name + " stays empty: " + std::string(type) +
               " has no COMPONENT(…) in its source file");
    return nullptr;
  }
  if (Component* running = kind->Instance ? kind->Instance() : nullptr) return running;
  if (Component* above = findAbove(&owner, *kind)) return above;
  if (!kind->Create) return nullptr;
  if (const Ref<SceneObject> drawn = findDrawn(*kind)) {
    SceneObject& part = Copy(*drawn, &owner);
    part.SetName(name);
    return part.Components().front().get();
  }
  return Templates::MakeBlank(*kind, &owner, name).Components().front().get();
}

void fillBlank(SceneObject& owner, const Member& member, const std::string& name) {
  if (member.Type->Reference) {
    AnyRef& reference = *member.Type->Reference(member.Data);
    // A reference that is set stays, so this can run again over a list that has grown and fills
    // only the new entries.
    if (!reference && !member.Type->IsOptional) reference = AnyRef(makePart(owner, member.Type->Refers, name));
  } else if (member.Type->Parts) {
    for (const Member& part : member.Type->Parts(member.Data)) {
      // The name shows the way to the member: entry "[0]" of "Rows" becomes "Rows[0]", and "Label"
      // in "Price" becomes "Price.Label".
      fillBlank(owner, part, name + (part.Name.starts_with('[') ? "" : ".") + part.Name);
    }
  }
}

SceneObject* objectOf(Living* part) {
  // Null goes through both casts as null, so an empty reference needs no check by the caller.
  const auto* component = dynamic_cast<Component*>(part);
  return component != nullptr ? &component->Object() : dynamic_cast<SceneObject*>(part);
}

// A part that a member no longer refers to would be on show for nothing.
void dropPart(const SceneObject& owner, const AnyRef& before, const AnyRef& now = {}) {
  SceneObject* part = objectOf(before.Object());
  const SceneObject* kept = objectOf(now.Object());
  // Only a direct child of the owner can be a part made for it. A running instance or a component
  // further up belongs to others and is left alone.
  if (part == nullptr || part->Parent() != &owner || part == kept) return;
  // If the member now refers to something inside the old part, such as "Icon/Image" instead of
  // "Icon", the part has to stay.
  if (kept == nullptr || !kept->IsBelow(*part)) part->Destroy();
}

void dropParts(const SceneObject& owner, const Member& member) {
  if (member.Type->Reference) return dropPart(owner, *member.Type->Reference(member.Data));
  if (!member.Type->Parts) return;
  for (const Member& part : member.Type->Parts(member.Data)) dropParts(owner, part);
}

// --- Template files

bool draw(SceneObject& object, std::string_view path);

// Applies the lines of one outline to an object and, for child lines, to the objects below it. A
// line that doesn't fit is logged with path and line number, and the next one follows. The path
// serves only these messages.
class Drawing {
 public:
  explicit Drawing(std::string_view path) : _path(path) {}

  void Apply(SceneObject& object, const std::vector<Outline>& lines) {
    for (const Outline& line : lines) {
      if (line.Text.starts_with('+')) {
        add(object, line);
      } else if (line.Key().size() == line.Text.size()) {
        // A key without a value names a child. One that is there already, perhaps made as a blank,
        // is changed further instead of getting a twin.
        const Ref<SceneObject> known = object.FindChild(line.Text);
        Apply(known ? *known : SceneObject::Create(line.Text, &object), line.Parts);
      } else if (!setOnObject(object, line)) {
        setOnComponent(object, line);
      }
    }
  }

 private:
  void report(const Outline& line, std::string_view problem) const {
    Log::Error(_path + ":" + std::to_string(line.Line) + ": " + std::string(problem) + ": " + line.Text);
  }

  void add(SceneObject& object, const Outline& line) {
    const ComponentKind* kind = ComponentKind::Find(Trim(std::string_view(line.Text).substr(1)));
    if (kind == nullptr || !kind->Create) return report(line, "no such component");
    // Filled at once, so that the lines after this one find the new parts as children.
    Templates::FillBlanks(object.Add(kind->Create()));
  }

  // False sends the line on to the components. That happens for an unknown key, but also for a
  // known one whose value can't be read, so a component's own member called "index" can still take
  // a value that is no number.
  bool setOnObject(SceneObject& object, const Outline& line) {
    // Only the lines of the other file are applied, not the component registered for its path.
    // Lines after this one can overrule them.
    if (line.Key() == "like" && draw(object, line.Value())) return true;
    Vector3 place;
    bool active = true;
    int layer = 0, index = 0;
    if (line.Key() == "index" && ReadMember(line.Value(), index)) return object.SetIndex(index), true;
    if (line.Key() == "active" && ReadMember(line.Value(), active)) return object.SetActive(active), true;
    if (line.Key() == "layer" && ReadMember(line.Value(), layer)) return object.SetLayer(layer), true;
    // Looks for the new parent among what is below the present one. Afterwards "../" in later
    // lines starts from the new parent.
    if (line.Key() == "under" && object.Parent() != nullptr) {
      const Ref<SceneObject> place = object.Parent()->FindChild(line.Value());
      return place && (object.SetParent(place.Get(), false), true);
    }
    if (line.Key() == "place" && Layout::Place(object, line.Value())) return true;
    if (line.Key() == "position" && ReadMember(line.Value(), place)) return object.SetLocalPosition(place), true;
    if (line.Key() == "turn" && ReadMember(line.Value(), place)) {
      return object.SetLocalRotation(Quaternion::Euler(place)), true;
    }
    if (line.Key() == "scale" && ReadMember(line.Value(), place)) return object.SetLocalScale(place), true;
    return false;
  }

  void setOnComponent(SceneObject& object, const Outline& line) {
    // The first component with a member of that name gets the value; one of the same name further
    // down the list isn't reached.
    for (const auto& component : object.Components()) {
      for (const Member& member : ComponentKind::Of(*component).Members(*component)) {
        if (EqualIgnoringCase(member.Name, line.Key())) return set(object, member, line, line.Value());
      }
    }
    report(line, "no such member");
  }

  void set(SceneObject& object, const Member& member, const Outline& line, std::string_view value) {
    const MemberType& type = *member.Type;
    if (type.Reference) {
      refer(object, *type.Reference(member.Data), type.Refers, line, value);
    } else if (type.Read) {
      if (!type.Read(member.Data, value)) report(line, "not a value of this member");
    } else if (type.Parts) {
      setParts(object, member, line, value);
    } else {
      report(line, "this member can't be set");
    }
  }

  void setParts(SceneObject& object, const Member& member, const Outline& line, std::string_view value) {
    if (member.Type->Resize) {
      // The length is the value if there is one, else the number of inner lines: two lines without
      // a value make two entries, a value of 3 without lines makes three blank ones.
      std::size_t count = line.Parts.size();
      if (!value.empty() && !ReadMember(value, count)) return report(line, "not a length");
      const std::vector<Member> before = member.Type->Parts(member.Data);
      // Has to come before Resize, while the entries that fall away still tell which parts were
      // theirs.
      for (std::size_t i = count; i < before.size(); ++i) dropParts(object, before[i]);
      member.Type->Resize(member.Data, std::min<std::size_t>(count, 1000));
      fillBlank(object, member, member.Name);
    }
    // Asked anew, since Resize has changed how many entries there are.
    const std::vector<Member> parts = member.Type->Parts(member.Data);
    if (!parts.empty() && parts.front().Name.starts_with('[')) {
      // An entry has no key, so the whole text of its line is the value. Entries without a line
      // keep what they have.
      for (std::size_t i = 0; i < std::min(parts.size(), line.Parts.size()); ++i) {
        set(object, parts[i], line.Parts[i], line.Parts[i].Text);
      }
    } else if (!parts.empty()) {
      setRecord(object, parts, line, value);
    }
  }

  void setRecord(SceneObject& object, const std::vector<Member>& members, const Outline& line, std::string_view first) {
    // The text of the line itself goes to the first member, the inner lines to members by name. An
    // entry "Sword" sets the first member to "Sword"; with "-" it keeps what it has.
    if (!first.empty() && first != "-") set(object, members.front(), line, first);
    for (const Outline& inner : line.Parts) {
      const auto named = [&](const Member& one) { return EqualIgnoringCase(one.Name, inner.Key()); };
      const auto member = std::find_if(members.begin(), members.end(), named);
      if (member == members.end()) {
        report(inner, "no such member");
      } else {
        set(object, *member, inner, inner.Value());
      }
    }
  }

  void refer(SceneObject& object, AnyRef& reference, std::string_view type, const Outline& line,
             std::string_view path) {
    // The old target is kept aside until the new one is found, since the path may lead into the
    // very part that is about to go. With "none", or a path that leads nowhere, the member ends up
    // empty and its blank part is dropped.
    const AnyRef before = std::exchange(reference, {});
    find(object, reference, type, line, path);
    dropPart(object, before, reference);
  }

  void find(SceneObject& object, AnyRef& reference, std::string_view type, const Outline& line,
            std::string_view path) const {
    if (path == "none") return;
    // Just one step up is understood: "../Title" looks for "Title" below the parent.
    const bool isBeside = path.starts_with("../") && object.Parent() != nullptr;
    const Ref<SceneObject> target = path == "." ? object
                                    : isBeside  ? object.Parent()->FindChild(path.substr(3))
                                                : object.FindChild(path);
    if (!target) return report(line, "no such object");
    if (type == "SceneObject") {
      reference = AnyRef(target);
      return;
    }
    const ComponentKind* kind = ComponentKind::Find(type);
    for (const auto& component : target->Components()) {
      // The loop runs on, so among several components of the kind the last one stays.
      if (kind != nullptr && kind->Matches(*component)) reference = AnyRef(component.get());
      // A member that takes any component gets the first one, but not the rectangle that every object on a screen has.
      const bool isAnyOf = type == "Component" && !reference && !dynamic_cast<RectTransform*>(component.get());
      if (isAnyOf) reference = AnyRef(component.get());
    }
    if (!reference) report(line, "the object has no such component");
  }

  std::string _path;
};

// Applies what somebody has drawn for a path; false when nobody has.
bool draw(SceneObject& object, std::string_view path) {
  const Maybe<Bytes> drawing = Host<Assets>().LoadResource(std::string(root) + std::string(path), ".template");
  if (drawing) Drawing(path).Apply(object, Outline::Parse(AsText(*drawing)).Parts);
  // Tells whether there was a file, not whether all its lines could be applied.
  return bool(drawing);
}

void build(std::string_view path, Ref<SceneObject>& made) {
  const auto known = registered().find(path);
  const bool isRegistered = known != registered().end();
  const std::string name(nameOf(path));
  // A registered path gets its component before the file is read, so the file need only name what
  // differs. Any other path starts as a plain object.
  SceneObject& object = isRegistered ? Templates::MakeBlank(*known->second, &Templates::Shelf(), name)
                                     : SceneObject::Create(name, &Templates::Shelf());
  made = object;  // a template may name itself in its file: a folder that shows folders
  // With neither a file nor a registration there is no such template, so the object made for it
  // goes again.
  if (!draw(object, path) && !isRegistered) object.Destroy();
}

}  // namespace

bool RegisterTemplates(const ComponentKind& kind, std::initializer_list<std::string_view> paths) {
  // emplace leaves an existing entry alone: the first kind registered for a path keeps it. Only
  // the address is stored, so the kind must live as long as the map.
  for (const std::string_view path : paths) registered().emplace(shortPath(path), &kind);
  return true;
}

SceneObject& Templates::Shelf() { return Runtime::Current().Shelf(); }

Ref<SceneObject> Templates::Find(std::string_view path) {
  path = shortPath(path);
  // Building may call Find for other paths and add entries; in a std::map this reference stays
  // valid all the same.
  Ref<SceneObject>& found = made[std::string(path)];
  if (!found) build(path, found);
  return found;
}

std::vector<Ref<SceneObject>> Templates::In(std::string_view folder) {
  std::vector<Ref<SceneObject>> found;
  // The slash keeps "Shop" from matching "Shopping/Row". A further slash after it means a deeper
  // folder: "Shop/Row" is in "Shop", "Shop/Old/Row" isn't.
  const std::string start = std::string(shortPath(folder)) + "/";
  for (const auto& [path, kind] : registered()) {
    if (path.starts_with(start) && path.find('/', start.size()) == std::string::npos) found.push_back(Find(path));
  }
  return found;
}

SceneObject& Templates::MakeBlank(const ComponentKind& kind, SceneObject* parent, std::string name) {
  // Stays inactive until its references are filled, so that the component doesn't become active
  // without its parts. The kind must have a Create.
  SceneObject& object = SceneObject::Create(std::move(name), parent, false);
  FillBlanks(object.Add(kind.Create()));
  object.SetActive(true);
  return object;
}

void Templates::BuildScene(std::string_view file, std::string_view place) {
  SceneObject& drawn = SceneObject::Create("scene", &Shelf());  // nothing wakes here
  Drawing(place).Apply(drawn, Outline::Parse(file).Parts);
  // The objects become roots only after the whole file has been applied, when the paths between
  // them have been resolved.
  for (const Ref<SceneObject>& object : drawn.Children()) object->SetParent(nullptr);
  drawn.Destroy();
}

void Templates::FillBlanks(Component& component) {
  // The name of a member becomes the name of the part that is made for it, which is how a template
  // file can address that part as a child.
  for (const Member& member : ComponentKind::Of(component).Members(component)) {
    fillBlank(component.Object(), member, member.Name);
  }
}

Ref<SceneObject> AnyTemplate::object(std::string_view kind) const {
  // The answer is remembered in _object, so the choice below is made once. "none" leaves it as it
  // is.
  if (_object || _path == "none") return _object;
  if (!_path.empty()) return _object = Templates::Find(_path);
  if (const std::string_view drawn = pathOf(kind); !drawn.empty()) return _object = Templates::Find(drawn);
  // One blank for each kind, shared by all who ask without a path.
  Ref<SceneObject>& blank = blanks[kind];
  SceneObject& shelf = Templates::Shelf();
  if (!blank) {
    blank = kind == "SceneObject" ? SceneObject::Create("template", &shelf)
                                  : Templates::MakeBlank(*ComponentKind::Find(kind), &shelf, std::string(kind));
  }
  return _object = blank;
}
