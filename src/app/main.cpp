// The desktop program.
#include "app/desktop_program.h"

int main(int count, char** arguments) {
  desktop::Options options;
  // Exit code 2 stands for a bad option, 1 for a failed start.
  if (!desktop::read(count, arguments, options)) return 2;
  if (!desktop::begin(options)) return 1;
  engine::window::run();
  desktop::end(arguments);
}
