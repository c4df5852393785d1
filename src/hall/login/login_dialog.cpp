/*
 * Loads a dialog's layout for the classes built on it and reads its input fields, where a field
 * that the layout lacks reads as empty text.
 */
#include "hall/login/login_dialog.h"

#include "engine/text_field.h"

bool LoginDialog::open(int layoutId) {
  if (!Window::init() || !setLayout(layoutId)) return false;
  for (const char* name : {"nickname_input", "setpassword_input", "confirmpassword_input"})
    if (auto* field = layout()->find<engine::TextField>(name)) field->setPlaceholderColor({255, 255, 255});
  return true;
}

std::string LoginDialog::typed(const char* field) const {
  const auto* input = layout()->find<engine::TextField>(field);
  return input ? input->typed() : "";
}
