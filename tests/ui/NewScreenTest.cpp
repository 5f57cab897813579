/*
 * Builds a small guest book screen from a model, a list row and a view, and compares it with its
 * expected text. A tap on the button signs a name into the model; the changed property then makes
 * the view write the title and fill the list again. The view never changes its labels from the
 * button directly.
 */
#include <gtest/gtest.h>

#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Widgets.hpp"
#include "support/Stage.hpp"
#include "ui/View.hpp"

struct Guest {
  std::string Name;
};

class GuestBookModel : public ViewModel {
 public:
  Property<std::vector<Ptr<Guest>>> Guests;

  void Sign(std::string name) {
    auto guests = Guests.Get();
    guests.push_back(Ptr<Guest>::Make(Guest{std::move(name)}));
    // The list is copied, extended and assigned as a whole, since the assignment is what tells the
    // listeners.
    Guests = std::move(guests);
  }
};

class GuestRow : public ListRowOf<Guest> {
 public:
  Ref<Label> name;
  FIELDS(name)

  void UpdateItemData(const Ptr<Guest>& guest) override { name->SetText(guest->Name); }
};

class GuestBookView : public MonoView<GuestBookModel> {
 public:
  Ref<Label> title;
  Ref<RecyclingList> guests;
  Template<GuestRow> row;
  Ref<Button> signButton;
  FIELDS(title, guests, row, signButton)

  void OnAwake() override {
    // Has to come first, because the next line already uses Model.
    ShowWithModel(Object());
    Listen(Model->Guests, [this](const auto& list) {
      title->SetText(FormatText("{0} guests", list.size()));
      guests->Show(row, list);
    });
    Listen(signButton->Clicked, [this] { Model->Sign("Ann"); });
  }
};
COMPONENT(GuestBookView, "GuestBook")

TEST(GuestBook, ShowsWhoHasSigned) {
  Stage stage;
  GuestBookView& view = stage.Make<GuestBookView>();
  view.Model->SetVisible(true);
  view.signButton->Tap();
  EXPECT_EQ(ScreenText(view.Object()), R"(GuestBookView
  title "1 guests"
  guests
    Content
      GuestRow
        name "Ann"
  signButton button
)");
}
