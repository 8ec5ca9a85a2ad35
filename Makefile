# The way in. Each target installs what is missing, builds, and runs.
#   make play [SERVER=host:port]   the game, with its own local server unless one is named
#   make play SPEED=10             its own server takes ten times less time for everything
#   make test [ONLY=net]           everything that proves the game, or one group
#   make check [ONLY=net]          the same under the address, undefined-behaviour and thread sanitizers
#   make tour [ONLY=start]         plays the game without a screen and writes build/tour/*.png
#   make bench [ONLY=net]          measurements against their peers
MAKEFLAGS += --no-print-directory
BUILD := build/release
JOBS ?= $(shell nproc)

.PHONY: all install data play test check tour bench clean
all: $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS)

install:
	@tools/install.sh

$(BUILD)/build.ninja: | install
	@cmake -S . -B $(BUILD) -G Ninja -DCMAKE_BUILD_TYPE=Release

data play test check tour bench: install

data: $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target data

play: $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target qv7 qv7_server data
	@SPEED=$(SPEED) tools/play.sh $(BUILD) $(SERVER)

test: $(BUILD)/build.ninja
	@tools/test.sh $(BUILD) '$(ONLY)'

check: install
	@tools/check.sh '$(ONLY)'

tour: $(BUILD)/build.ninja
	@cmake --build $(BUILD) -j $(JOBS) --target test_tour
	@tools/tour.sh $(BUILD) $(ONLY)

bench: $(BUILD)/build.ninja
	@tools/bench.sh $(BUILD) '$(ONLY)'

clean:
	@rm -rf build
