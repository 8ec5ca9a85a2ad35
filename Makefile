# The way in. Each target installs what is missing, builds, and runs.
#   make play [SERVER=host:port]   the game, with its own local server unless one is named
#   make play SPEED=10             its own server takes ten times less time for everything
#   make play OPEN=7000            its own server lets other machines in, on this port
#   make ... KEY=ABCDEFGHIJKLMNOP  builds with this key, which game and server must share, from now on
#   make test [ONLY=net]           everything that proves the game, or one group
#   make check [ONLY=net]          the same under the address, undefined-behaviour and thread sanitizers
#   make tour [ONLY=start]         plays the game without a screen and writes build/tour/*.png
#   make bench [ONLY=net]          measurements against their peers
MAKEFLAGS += --no-print-directory
BUILD := build/release
JOBS ?= $(shell nproc)

.PHONY: all install configure data play test check tour bench clean
all: configure
	@cmake --build $(BUILD) -j $(JOBS)

install:
	@tools/install.sh

# A folder that was configured in another way keeps its generator and, unless another is given, its key.
configure: export CMAKE_GENERATOR = Ninja
configure: install
	@tools/settle.sh $(BUILD)
	@[ -z '$(KEY)' ] && [ -e $(BUILD)/build.ninja ] || \
	    cmake -S . -B $(BUILD) -DCMAKE_BUILD_TYPE=Release $(if $(KEY),'-DCIPHER_KEY=$(KEY)')

data: configure
	@cmake --build $(BUILD) -j $(JOBS) --target data

play: configure
	@cmake --build $(BUILD) -j $(JOBS) --target qv7 qv7_server data
	@SPEED=$(SPEED) OPEN=$(OPEN) tools/play.sh $(BUILD) $(SERVER)

test: configure
	@tools/test.sh $(BUILD) '$(ONLY)'

check: install
	@tools/check.sh '$(ONLY)'

tour: configure
	@cmake --build $(BUILD) -j $(JOBS) --target test_tour
	@tools/tour.sh $(BUILD) $(ONLY)

bench: configure
	@tools/bench.sh $(BUILD) '$(ONLY)'

# The folder keeps its key, which friends may have.
clean:
	@key=$$(grep -Ehs '^(CIPHER|KEPT)_KEY:' $(BUILD)/CMakeCache.txt); rm -rf build; \
	    [ -z "$$key" ] || { mkdir -p $(BUILD) && echo "$$key" >$(BUILD)/CMakeCache.txt; }
